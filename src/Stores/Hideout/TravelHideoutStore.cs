using Shared.Utility;

namespace Ostra.Stores;

// While the player visits another hideout, their own stays loaded and would react to the same actions. Visited hideouts therefore have others.

public sealed record TravelHideoutInitializeAction(CellIndex GridSize, string GroundGroupId);
public sealed record TravelPlaceElementAction(ILayoutElementView Element);
public sealed record TravelRemoveElementAction(ILayoutElementView Element);
public sealed record TravelAddCellGroupsAction(CellGroup[] CellGroups);
public sealed record TravelRemoveCellGroupsAction(CellGroup[] CellGroups);
public sealed record TravelSetBackgroundAction(int BackgroundId);
public sealed record TravelRefreshLayoutAction(bool IsUseDefault);

/// <summary>Publishes the actions of another player's hideout.</summary>
public sealed class HideoutTravelActionCreator : IHideoutActionCreator
{
    static EventBus Bus => EventBus.Instance;

    public void InitializeHideout(CellIndex gridSize, string groundGroupId) =>
        Bus.Publish(new TravelHideoutInitializeAction(gridSize, groundGroupId));
    public void AddCellGroups(CellGroup[] cellGroups) => Bus.Publish(new TravelAddCellGroupsAction(cellGroups));
    public void RemoveCellGroups(CellGroup[] cellGroups) => Bus.Publish(new TravelRemoveCellGroupsAction(cellGroups));
    public void PlaceElement(ILayoutElementView element) => Bus.Publish(new TravelPlaceElementAction(element));
    public void RemoveElement(ILayoutElementView element) => Bus.Publish(new TravelRemoveElementAction(element));
    public void LoadLayout(bool isUseDefault) => Bus.Publish(new TravelRefreshLayoutAction(isUseDefault));
    public void ChangeBackground(int resourceId) => Bus.Publish(new TravelSetBackgroundAction(resourceId));
}

/// <summary>Holds the state of another player's hideout, which can't be furnished.</summary>
public sealed class TravelHideoutStore : LazySingleton<TravelHideoutStore>, IHideoutStore, IStore
{
    readonly LayoutModel _room = new();
    readonly ReactiveProperty<PlacementResult> _lastPlacement = new();
    readonly ReactiveProperty<RemovalResult> _lastRemoval = new();
    readonly ReactiveProperty<LayoutSet?> _loadedLayout = new();

    public ReadOnlyReactiveProperty<PlacementResult> LastPlacement => _lastPlacement;
    public ReadOnlyReactiveProperty<RemovalResult> LastRemoval => _lastRemoval;
    public ReadOnlyReactiveProperty<LayoutSet?> LoadedLayout => _loadedLayout;
    public Observable<TriggeredAction> TriggeredActions => _room.TriggeredActions;
    public Observable<SetActionTrigger> DissolvedSetTriggers => _room.DissolvedSetTriggers;
    public IReadOnlyDictionary<HideoutResourceCategory, IReadOnlyList<OwnedLayoutElement>> OwnedElements => _room.OwnedElements;
    public IReadOnlyDictionary<HideoutResourceCategory, List<PlacedElement>> PlacedElements => _room.PlacedElements;
    public IReadOnlyDictionary<string, HashSet<IActionTrigger>> TriggersByLayoutId => _room.TriggersByLayoutId;
    public IReadOnlyDictionary<string, SetActionTrigger> SetTriggersByLayoutId => _room.SetTriggersByLayoutId;

    // Only needed for furnishing, which isn't possible here.
    public ReadOnlyReactiveProperty<PlacementCheck> CheckedPlacement { get; } = new ReactiveProperty<PlacementCheck>();
    public ReadOnlyReactiveProperty<ActionTriggerSet?> FocusedTriggers { get; } = new ReactiveProperty<ActionTriggerSet?>();
    public ReadOnlyReactiveProperty<LayoutSet?> SavedLayout { get; } = new ReactiveProperty<LayoutSet?>();
    public ReadOnlyReactiveProperty<bool> HasChanges { get; } = new ReactiveProperty<bool>();
    public ReadOnlyReactiveProperty<StagingEvent?> Staging { get; } = new ReactiveProperty<StagingEvent?>();
    public ReadOnlyReactiveProperty<StagingResult?> LastStagingCheck { get; } = new ReactiveProperty<StagingResult?>();
    public Observable<OwnedLayoutElement> OwnedCountChanged { get; } = Observable.Never<OwnedLayoutElement>();
    public IReadOnlyCollection<HideoutAction> AllActions => [];
    public int LoadLayoutHandlerId => 0;
    public int RemoveElementHandlerId => 0;
    public int SaveLayoutHandlerId => 0;
    public LocationStatus GetLocationStatus() => LocationStatus.Empty;

    public void RegisterActions(EventBus bus)
    {
        bus.Register<TravelHideoutInitializeAction>(action => _room.Initialize(action.GridSize, action.GroundGroupId));
        bus.Register<TravelPlaceElementAction>(action => _lastPlacement.Value = _room.Place(action.Element));
        bus.Register<TravelRemoveElementAction>(action => _lastRemoval.Value = _room.Take(action.Element));
        bus.Register<TravelAddCellGroupsAction>(action => _room.AddCellGroups(action.CellGroups));
        bus.Register<TravelRemoveCellGroupsAction>(action => _room.RemoveCellGroups(action.CellGroups));
        bus.Register<TravelSetBackgroundAction>(action => _room.SetBackground(action.BackgroundId));
        bus.Register<TravelRefreshLayoutAction>(action => _loadedLayout.OnNext(_room.LoadLayout(action.IsUseDefault)));
    }

    public CellGroup? FindCellGroup(string id) => _room.FindCellGroup(id);
    public List<IActionTrigger> GetTriggersOf(string layoutId) => _room.GetTriggersOf(layoutId);
    public List<SetActionTrigger> GetSetTriggers() => [.. SetTriggersByLayoutId.Values];
    public PoseRecord GetCharacterPoseState(int resourceId) => PoseStateResolver.ResolveCharacter(resourceId);
    public PoseRecord GetCostumePoseState(int resourceId) => PoseStateResolver.ResolveCostume(resourceId);
}
