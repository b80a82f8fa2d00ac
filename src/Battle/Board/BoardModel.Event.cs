namespace Ostra.InGame;

/// <summary>This part: the event that the stage belongs to.</summary>
public sealed partial class BoardModel
{
    /// <summary>The event's own sounds and effects; null if it has none, or if there is no event.</summary>
    public EditionBaseEntity? CurrentEventMaster =>
        field ??= LimitedEditionAPI.GetCurrentEditionOf(Setup.StageType, StageKind.Of(Setup.StageType).LimitedEditionId(Setup.Key));
}
