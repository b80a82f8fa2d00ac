namespace SharedOutGame.LoginBonus;

/// <param name="Type">The kind of item.</param>
/// <param name="OptionalId">The item within its kind; may be empty.</param>
public sealed record LoginBonusReward(int Type, string? OptionalId, int Amount)
{
    public override string ToString() => $"Type: {Type}, OptionalId: {OptionalId}, Amount: {Amount}";
}

/// <param name="Number">The day's number, from 1.</param>
/// <param name="IsRecieved">Whether the day's number is below the player's `LoginCount`.</param>
/// <param name="IsNext">Whether this is the day that the player receives next.</param>
/// <param name="IsGotNow">Whether the day's number equals the player's `LoginCount`, as it does right after the day was received.</param>
/// <param name="IsCoreReward">Whether the reward is highlighted as a main one.</param>
public sealed record LoginBonusDay(int Number, LoginBonusReward Reward, bool IsRecieved, bool IsNext, bool IsGotNow, bool IsCoreReward)
{
    public override string ToString() =>
        $"Number:{Number}, IsRecieved:{IsRecieved}, IsNext:{IsNext}, IsGotNow:{IsGotNow}, Reward:{Reward}, IsCoreReward:{IsCoreReward}";
}

/// <summary>A login bonus as it is shown to the player.</summary>
/// <param name="PrimaryIndex">The index of the player's record: the same bonus can run several times in parallel.</param>
/// <param name="ValidTerm">Whether the bonus has a period, which is shown to the player.</param>
public sealed record LoginBonusInfo(
    int PrimaryIndex, int LoginBonusId, LoginBonusContinueType LoginBonusContinueType, int LoginCount, string LoginBonusName,
    DateTime StartDate, DateTime EndDate, bool ValidTerm, IReadOnlyList<LoginBonusDay> Days, int ViewResourceId, bool IsCountdownLoginBonus)
{
    /// <summary>When it was received. Only set for the popup that is shown then.</summary>
    public DateTime ReceivedAt { get; init; }

    public override string ToString() =>
        $"LoginBonusId: {LoginBonusId}, LoginBonusContinueType: {LoginBonusContinueType}, LoginCount: {LoginCount}, LoginBonusName: {LoginBonusName}, "
        + $"StartDate: {StartDate}, EndDate: {EndDate}, \n Rewards: {string.Join(",", Days)}";
}
