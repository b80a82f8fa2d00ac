namespace Ostra.InGame;

/// <summary>This part: the event that dresses up the battle.</summary>
public sealed partial class BoardModel
{
    /// <summary>Its own sounds and effects; none for a stage that belongs to no event.</summary>
    public EditionBaseEntity? CurrentEventMaster =>
        field ??= LimitedEditionAPI.GetCurrentEditionOf(Setup.StageType, StageKind.Of(Setup.StageType).LimitedEditionId(Setup.Key));
}
