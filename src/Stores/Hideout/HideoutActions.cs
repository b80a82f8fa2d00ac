using Shared.Utility;

namespace Ostra.Stores;

// The actions of the views of the player's own hideout, published by HideoutActionCreator.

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

/// <param name="IsUseDefault">Whether to load an empty room instead of the stored one.</param>
public sealed record LoadLayoutAction(bool IsUseDefault);
public sealed record SaveLayoutAction : IAsyncAction;

/// <summary>Marks the resources as seen by the player in the lists.</summary>
public sealed record RecognizeResourcesAction(HideoutResourceCategory Category, IReadOnlyList<int> ResourceIds);

public sealed record MigrateLocationsAction;
public sealed record SetHomeLocationAction(int LocationId);
public sealed record RenameLocationAction(int LocationId, string Name);
public sealed record PublishLocationAction(int LocationId) : IAsyncAction;

/// <summary>The player has left to visit another hideout. Their own one stays loaded.</summary>
public sealed record HideoutPausedMessage;

/// <summary>The player has returned to their own hideout.</summary>
public sealed record HideoutResumedMessage;
