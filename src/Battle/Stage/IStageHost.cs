namespace Ostra.InGame;

/// <summary>What a battle asks of the game around it: which boosts are on, who hands out rewards, where the way leads back to.</summary>
public interface IStageHost
{
    /// <summary>Any stage was cleared and recorded. What the game around it counts belongs into the same moment.</summary>
    void OnStageCleared(int stageId) { }

    /// <summary>The disk has no room for the clear. Ends when it is worth another try.</summary>
    Task AskForRoomAsync() => Task.Delay(TimeSpan.FromSeconds(1));

    /// <summary>Boosted training stages give rewards up to this type.</summary>
    (TrainingBoostKind Boost, int DropType) TrainingBoost => default;

    /// <summary>Stages may give what the collecting event asks for.</summary>
    bool CanObtainCollectingItems => true;

    /// <summary>Without what goes beyond a day's limit.</summary>
    IReadOnlyList<StageRewardDto> WithinLimit(IReadOnlyList<StageRewardDto> rewards) => rewards;

    /// <summary>The last stage of the tutorial was cleared.</summary>
    void AdvanceTutorial() { }

    /// <summary>The player gains experience, at once; whoever else wants to know of a new level hears of it later.</summary>
    void GainPlayerExp(int exp) { }

    /// <summary>
    /// Gives rewards to the player, without a log entry of its own. When the call returns, none of them can be lost any more:
    /// what cannot be given at once waits in the gift box, and the player is told.
    /// </summary>
    Task GrantAsync(IReadOnlyList<RewardEntry> rewards, CancellationToken cancellation) => Task.CompletedTask;

    /// <summary>The result was closed: back to where the stage was chosen.</summary>
    void Leave(StageExit exit) { }
}

/// <param name="IsRankUp">The stage had been cleared before, with a lower rank.</param>
public sealed record StageExit(StageKey Stage, bool IsCleared, bool IsRankUp);

/// <summary>The out-game puts itself in here. Without it a battle gives no rewards.</summary>
public static class StageHost
{
    public static IStageHost Current { get; set; } = new Nowhere();

    sealed class Nowhere : IStageHost;
}
