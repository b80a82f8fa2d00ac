using Shared.Utility;

namespace Ostra.Stores;

// What the views of the player's own hideout ask for, through IHideoutActionCreator.

public sealed record InitializeHideoutAction(CellIndex GridSize, string GroundGroupId);
public sealed record AddCellGroupsAction(CellGroup[] CellGroups);
public sealed record RemoveCellGroupsAction(CellGroup[] CellGroups);
public sealed record CheckPlacementAction(ILayoutElementView Element);
public sealed record PlaceElementAction(ILayoutElementView Element);
public sealed record RemoveElementAction(ILayoutElementView Element);
public sealed record FocusElementAction(ILayoutElementView Element);
public sealed record CheckStagingAction(OwnedLayoutElement OwnedElement);
public sealed record StageElementAction(ILayoutElementView Element);
public sealed record UnstageElementAction(ILayoutElementView Element);
public sealed record ChangeBackgroundAction(int ResourceId);

/// <param name="IsUseDefault">An empty room in place of the stored one.</param>
public sealed record LoadLayoutAction(bool IsUseDefault);
public sealed record SaveLayoutAction : IAsyncAction;

/// <summary>The player has seen these in the lists.</summary>
public sealed record RecognizeResourcesAction(HideoutResourceCategory Category, IReadOnlyList<int> ResourceIds);

public sealed record MigrateLocationsAction;
public sealed record SetHomeLocationAction(int LocationId);
public sealed record RenameLocationAction(int LocationId, string Name);
public sealed record PublishLocationAction(int LocationId) : IAsyncAction;

/// <summary>The player has gone out on a visit. Their own hideout waits below.</summary>
public sealed record HideoutPausedMessage;

/// <summary>The player is home again.</summary>
public sealed record HideoutResumedMessage;
