namespace Ostra.InGame;

/// <summary>What a battle needs from the game around it: boosts, a way to give rewards, and the way back to where the stage was chosen.</summary>
public interface IStageHost
{
    /// <summary>Called in the transaction that saves a clear, so that whatever the game counts for it is saved at the same time.</summary>
    void OnStageCleared(int stageId) { }

    /// <summary>Called when the outcome can't be saved because the disk is full or read-only. Completes when it is worth another try.</summary>
    Task AskToFreeDiskSpaceAsync() => Task.Delay(TimeSpan.FromSeconds(1));

    /// <summary>The active boost for training stages. It adds the rewards whose drop type is <c>DropType</c> or lower.</summary>
    (TrainingBoostKind Boost, int DropType) TrainingBoost => default;

    /// <summary>Whether the player can get more items for the collecting event now.</summary>
    bool CanObtainCollectingItems => true;

    /// <summary>Leaves out items for the collecting event beyond the day's limit.</summary>
    IReadOnlyList<StageRewardDto> WithinLimit(IReadOnlyList<StageRewardDto> rewards) => rewards;

    /// <summary>The last stage of the tutorial was cleared.</summary>
    void AdvanceTutorial() { }

    /// <summary>Gives the player experience at once. If this raises the level, the backend hears of it later.</summary>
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

/// <summary>The game around the battle, which sets this. Without it, a battle gives no rewards.</summary>
public static class StageHost
{
    public static IStageHost Current { get; set; } = new NullStageHost();

    sealed class NullStageHost : IStageHost;
}
