namespace Ostra.InGame;

/// <summary>What a battle asks of the game around it: where its stage was chosen, which event is running, who hands out rewards.</summary>
public interface IStageHost
{
    /// <summary>Number and label of the event that a boss is announced with; 0 and empty outside of events.</summary>
    (int Number, string Label) CurrentEvent(StageType type) => (0, "");

    /// <summary>Key of the event's own looks and sounds; 0 for none.</summary>
    int LimitedEditionId(StageType type) => 0;

    /// <summary>What the running event multiplies scores by.</summary>
    float ScoreRate(StageType type) => 1;
    /// <summary>What an event adds to the score for the clear itself.</summary>
    long ClearBonusScore(StageType type) => 0;

    int MarathonId => 0;
    int IdleEventId => 0;
    int IdleStageLevel => 0;
    /// <summary>Level of the marathon's boss.</summary>
    int BossStageLevel => 0;
    /// <summary>Number of the marathon's map, as missions know it.</summary>
    int MarathonMapNumber => 0;

    /// <summary>A stage of a marathon or an idle event was cleared and recorded.</summary>
    void OnEventStageCleared(StageType type, int stageId, int level, ScoreRank rank) { }

    /// <summary>Boosted training stages give rewards up to this type.</summary>
    (TrainingBoostKind Boost, int DropType) TrainingBoost => default;

    /// <summary>Stages may give what the collecting event asks for.</summary>
    bool CanObtainCollectingItems => true;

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
public sealed record StageExit(StageType Type, int StageId, bool IsCleared, bool IsRankUp);

/// <summary>The out-game puts itself in here. Without it a battle belongs to no event and gives no rewards.</summary>
public static class StageHost
{
    public static IStageHost Current { get; set; } = new Nowhere();

    sealed class Nowhere : IStageHost;
}
