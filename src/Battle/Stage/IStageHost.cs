namespace Ostra.InGame;

/// <summary>What a battle asks of the game around it: where its stage was chosen, and which event is running.</summary>
public interface IStageHost
{
    /// <summary>Number and label of the event that a boss is announced with; 0 and empty outside of events.</summary>
    (int Number, string Label) CurrentEvent(StageType type) => (0, "");

    /// <summary>Key of the event's own looks and sounds; 0 for none.</summary>
    int LimitedEditionId(StageType type) => 0;

    int MarathonId => 0;
    int IdleStageLevel => 0;
}

/// <summary>The out-game puts itself in here. Without it a battle belongs to no event.</summary>
public static class StageHost
{
    public static IStageHost Current { get; set; } = new Nowhere();

    sealed class Nowhere : IStageHost;
}
