namespace SharedOutGame.LoginBonus;

/// <param name="Type">The kind of item.</param>
/// <param name="OptionalId">The item within its kind; may be empty.</param>
public sealed record LoginBonusReward(int Type, string? OptionalId, int Amount)
{
    public override string ToString() => $"Type: {Type}, OptionalId: {OptionalId}, Amount: {Amount}";
}

/// <param name="Number">From 1.</param>
/// <param name="IsRecieved">It lies before the player's count.</param>
/// <param name="IsNext">The next receipt gives it.</param>
/// <param name="IsGotNow">The player's count points at it: right after a receipt the day just received.</param>
/// <param name="IsCoreReward">A main reward, to be shown so.</param>
public sealed record LoginBonusDay(int Number, LoginBonusReward Reward, bool IsRecieved, bool IsNext, bool IsGotNow, bool IsCoreReward)
{
    public override string ToString() =>
        $"Number:{Number}, IsRecieved:{IsRecieved}, IsNext:{IsNext}, IsGotNow:{IsGotNow}, Reward:{Reward}, IsCoreReward:{IsCoreReward}";
}

/// <summary>A login bonus as it is shown to the player.</summary>
/// <param name="PrimaryIndex">Of the player record: the same bonus can run several times side by side.</param>
/// <param name="ValidTerm">It has a period, and the period is shown.</param>
public sealed record LoginBonusInfo(
    int PrimaryIndex, int LoginBonusId, LoginBonusContinueType LoginBonusContinueType, int LoginCount, string LoginBonusName,
    DateTime StartDate, DateTime EndDate, bool ValidTerm, IReadOnlyList<LoginBonusDay> Days, int ViewResourceId, bool IsCountdownLoginBonus)
{
    /// <summary>When it was received.</summary>
    public DateTime ReceivedAt { get; init; }

    public override string ToString() =>
        $"LoginBonusId: {LoginBonusId}, LoginBonusContinueType: {LoginBonusContinueType}, LoginCount: {LoginCount}, LoginBonusName: {LoginBonusName}, "
        + $"StartDate: {StartDate}, EndDate: {EndDate}, \n Rewards: {string.Join(",", Days)}";
}
