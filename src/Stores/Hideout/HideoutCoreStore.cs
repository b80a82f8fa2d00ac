/*
 * Passes the hideout's actions on to the room model, which holds what is placed, and to the
 * staging, which holds what is in the player's hand. Outcomes go into reactive properties, which
 * PlacementEditor reads straight after publishing. InitializeHideoutAction prepares the room and
 * the staging. Each handler that places, removes, stages or unstages an element ends by recounting
 * it, once both models are up to date. HasChanges is set by placing, removing and changing the
 * background, and cleared by loading and saving.
 */
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Holds the state of the player's own hideout; nothing else changes it. This part: furnishing.</summary>
public sealed partial class HideoutCoreStore : LazySingleton<HideoutCoreStore>, IHideoutStore, IStore
{
    readonly LayoutModel _room = new();
    readonly LayoutStaging _staging;
    readonly OwnedCountTracker _ownedCounts;

    // Replaced whenever the hideout opens, so that the previous views aren't notified any more.
    ReactiveProperty<PlacementCheck> _checkedPlacement = new();
    ReactiveProperty<PlacementResult> _lastPlacement = new();
    ReactiveProperty<RemovalResult> _lastRemoval = new();
    ReactiveProperty<ActionTriggerSet?> _focusedTriggers = new();

    /// <summary>
    /// Unlike the four properties above, these are kept when the hideout opens again, so
    /// subscriptions to them go on.
    /// </summary>
    readonly ReactiveProperty<LayoutSet?> _loadedLayout = new(), _savedLayout = new();
    readonly ReactiveProperty<StagingResult?> _lastStagingCheck = new();
    readonly ReactiveProperty<bool> _hasChanges = new();
    /// <summary>
    /// Cleared and refilled in place by FindNewActions. NewActions exposes this same list, so copy
    /// it to keep its contents beyond the next load or save.
    /// </summary>
    readonly List<HideoutAction> _newActions = [];

    public HideoutCoreStore()
    {
        _staging = new(_room);
        // Created last, because the tracker needs both the room and the staging.
        _ownedCounts = new(_room, _staging);
    }

    /// <summary>
    /// Read this property and the next two, as well as FocusedTriggers, again after each
    /// OnInitialize. A reference kept from before belongs to a replaced object, which gets no more
    /// values.
    /// </summary>
    public ReadOnlyReactiveProperty<PlacementCheck> CheckedPlacement => _checkedPlacement;
    public ReadOnlyReactiveProperty<PlacementResult> LastPlacement => _lastPlacement;
    public ReadOnlyReactiveProperty<RemovalResult> LastRemoval => _lastRemoval;
    public Observable<TriggeredAction> TriggeredActions => _room.TriggeredActions;
    public Observable<SetActionTrigger> DissolvedSetTriggers => _room.DissolvedSetTriggers;
    public ReadOnlyReactiveProperty<ActionTriggerSet?> FocusedTriggers => _focusedTriggers;
    public IReadOnlyDictionary<HideoutResourceCategory, IReadOnlyList<OwnedLayoutElement>> OwnedElements => _room.OwnedElements;
    public IReadOnlyDictionary<HideoutResourceCategory, List<PlacedElement>> PlacedElements => _room.PlacedElements;
    public ReadOnlyReactiveProperty<LayoutSet?> LoadedLayout => _loadedLayout;
    public ReadOnlyReactiveProperty<LayoutSet?> SavedLayout => _savedLayout;
    public ReadOnlyReactiveProperty<bool> HasChanges => _hasChanges;
    /// <summary>
    /// A snapshot of the collection in Data, taken by OnInitialize. Empty until then.
    /// </summary>
    public IReadOnlyCollection<HideoutAction> AllActions { get; private set; } = [];
    public IReadOnlyDictionary<string, HashSet<IActionTrigger>> TriggersByLayoutId => _room.TriggersByLayoutId;
    public IReadOnlyDictionary<string, SetActionTrigger> SetTriggersByLayoutId => _room.SetTriggersByLayoutId;
    public ReadOnlyReactiveProperty<StagingEvent?> Staging => _staging.Staging;
    public ReadOnlyReactiveProperty<StagingResult?> LastStagingCheck => _lastStagingCheck;
    public Observable<OwnedLayoutElement> OwnedCountChanged => _ownedCounts.OwnedCountChanged;
    public int LoadLayoutHandlerId { get; private set; }
    public int RemoveElementHandlerId { get; private set; }
    public int SaveLayoutHandlerId { get; private set; }

    /// <summary>The actions that couriers did for the first time when the room was last loaded or saved.</summary>
    public IReadOnlyList<HideoutAction> NewActions => _newActions;

    static IHideoutData Data => HideoutServices.LocationData;

    public void RegisterActions(EventBus bus)
    {
        bus.Register<InitializeHideoutAction>(OnInitialize);
        bus.Register<CheckPlacementAction>(action => _checkedPlacement.Value = _room.Validate(action.Element));
        bus.Register<PlaceElementAction>(OnPlace);
        RemoveElementHandlerId = bus.Register<RemoveElementAction>(OnRemove);
        bus.Register<AddCellGroupsAction>(action => _room.AddCellGroups(action.CellGroups));
        bus.Register<RemoveCellGroupsAction>(action => _room.RemoveCellGroups(action.CellGroups));
        bus.Register<FocusElementAction>(OnFocus);
        SaveLayoutHandlerId = bus.RegisterAsync<SaveLayoutAction>(OnSaveAsync);
        bus.Register<RecognizeResourcesAction>(OnRecognize);
        LoadLayoutHandlerId = bus.Register<LoadLayoutAction>(OnLoad);
        bus.Register<ChangeBackgroundAction>(OnChangeBackground);
        bus.Register<CheckStagingAction>(action => _lastStagingCheck.Value = _staging.CheckStagingOf(action.OwnedElement));
        bus.Register<StageElementAction>(OnStage);
        bus.Register<UnstageElementAction>(OnUnstage);
        RegisterLocationActions(bus);
    }

    void OnInitialize(InitializeHideoutAction action)
    {
        _checkedPlacement = new();
        _lastPlacement = new();
        _lastRemoval = new();
        _focusedTriggers = new();
        _room.Initialize(action.GridSize, action.GroundGroupId);
        _staging.Initialize(Data.GetLayoutCountLimits());
        _locations.RefreshCurrentLocation();
        AllActions = [.. Data.Actions.Values];
        // Passes the total of known actions, whereas FindNewActions adds only the new ones. With
        // 12 known on opening and 2 new ones at the next save, this passes 12 and the save adds 2.
        PlayerMissionAPI.RaiseProgressTo(MissionKeys.HideoutAction, AllActions.Count(known => known.IsKnownAction));
    }

    /// <summary>
    /// PlacementEditor.Determine places the element in hand without unstaging it, so that happens
    /// here. Elements restored from a layout were never staged, hence the check. The recount must
    /// come after both steps, or it would work with an outdated staging or room.
    /// </summary>
    void OnPlace(PlaceElementAction action)
    {
        if (_staging.IsStaged(action.Element)) _staging.Unstage(action.Element);
        _lastPlacement.Value = _room.Place(action.Element);
        _ownedCounts.Recount(action.Element);
        _hasChanges.Value = true;
    }

    /// <summary>
    /// PlacementEditor.Select also comes through here before it stages the element. Picking
    /// something up therefore already sets HasChanges, even if it is put back in the same cell.
    /// </summary>
    void OnRemove(RemoveElementAction action)
    {
        if (_staging.IsStaged(action.Element)) _staging.Unstage(action.Element);
        _lastRemoval.Value = _room.Take(action.Element);
        _ownedCounts.Recount(action.Element);
        _hasChanges.Value = true;
    }

    /// <summary>
    /// Furniture gets an empty list without a lookup in the registry.
    /// PlacementEditor.PossibleActions reads the result right after publishing.
    /// </summary>
    void OnFocus(FocusElementAction action) => _focusedTriggers.Value =
        ActionTriggerSet.Of(action.Element.Category == LayoutElementCategory.Furniture ? [] : _room.TriggerRegistry.GetTriggersFor(action.Element.LayoutId));

    void OnLoad(LoadLayoutAction action)
    {
        // OnNext notifies subscribers even if the layout equals the previous one, which setting
        // Value would not do. The order matters: FindNewActions reads the placed views, so those
        // that subscribers place in response must exist by then. Placing them also sets
        // HasChanges, so it is cleared last.
        _loadedLayout.OnNext(_room.LoadLayout(action.IsUseDefault));
        FindNewActions();
        _hasChanges.Value = false;
    }

    /// <summary>
    /// All the work is done before the task is returned. If something in the transaction throws,
    /// SavedLayout isn't notified and HasChanges keeps its value, so the room still counts as
    /// unsaved.
    /// </summary>
    Task OnSaveAsync(SaveLayoutAction action, CancellationToken cancellation)
    {
        LayoutSet? saved = null;
        RecordStore.Instance.InTransaction(() =>
        {
            saved = _room.SaveLayout();
            // Couriers in another costume count like the others: 3 characters and 2 costumes raise
            // the progress to 5.
            PlayerMissionAPI.RaiseProgressTo(MissionKeys.HideoutCharacterSet, saved.Characters.Count + saved.AnotherCostumes.Count);
            PlayerMissionAPI.RaiseProgressTo(MissionKeys.FurnitureSet, saved.Furnitures.Count);
            FindNewActions();
        });
        _savedLayout.OnNext(saved);
        _hasChanges.Value = false;
        return Task.CompletedTask;
    }

    /// <summary>
    /// Runs on its own when loading, and inside the transaction of OnSaveAsync when saving. Views
    /// without a pose and couriers without a current action are left out.
    /// </summary>
    void FindNewActions() => RecordStore.Instance.InTransaction(() =>
    {
        _newActions.Clear();
        HideoutAction[] current =
        [
            .. PlacedElements[HideoutResourceCategory.Character].Concat(PlacedElements[HideoutResourceCategory.AnotherCostume])
                .Select(placed => (placed.View as IPoseElement)?.FetchCurrentAction()).OfType<HideoutAction>(),
        ];
        foreach (var action in current)
        {
            // The flag is tested before it is set. If two couriers share one action object, the
            // second finds it known already, so it is listed and counted once.
            if (!action.IsKnownAction) _newActions.Add(action);
            action.IsKnownAction = true;
        }
        // Receives all current actions, not only the new ones. With 4 current actions, 1 of them
        // new, 4 are passed here and the mission advances by 1.
        Data.UpdateKnownActions(current);
        if (_newActions.Count > 0) PlayerMissionAPI.AddProgressByKey(MissionKeys.HideoutAction, amount: _newActions.Count);
    });

    void OnRecognize(RecognizeResourcesAction action)
    {
        // Drops ids that the player doesn't own and resources already seen. Of ids 1, 2 and 3,
        // with 2 seen and 3 not owned, only 1 remains. The array must be filled before the flags
        // are set: a lazy query would check them again and give UpdateCognized nothing.
        OwnedResource[] seen = [.. action.ResourceIds.Select(id => _room.FindOwned(action.Category, id)?.OwnedResource)
            .OfType<OwnedResource>().Where(resource => !resource.IsCognized)];
        foreach (var resource in seen) resource.IsCognized = true;
        Data.UpdateCognized(seen);
    }

    void OnChangeBackground(ChangeBackgroundAction action)
    {
        _room.SetBackground(action.ResourceId);
        _hasChanges.Value = true;
    }

    /// <summary>
    /// Leaves HasChanges alone: a new element taken from the lists and put away again doesn't alter
    /// the room.
    /// </summary>
    void OnStage(StageElementAction action)
    {
        _staging.Stage(action.Element);
        _ownedCounts.Recount(action.Element);
    }

    /// <summary>
    /// Reached when an element is put away from the hand. One that is put down is unstaged by
    /// OnPlace instead.
    /// </summary>
    void OnUnstage(UnstageElementAction action)
    {
        _staging.Unstage(action.Element);
        _ownedCounts.Recount(action.Element);
    }

    /// <summary>Updates the lists of what can be placed. Called when the player starts to furnish.</summary>
    public void RefreshOwnedElements() => _room.RefreshOwnedElements();

    /// <summary>
    /// PlacementEditor.Restore relies on null for an unknown id to skip elements whose furniture is
    /// gone.
    /// </summary>
    public CellGroup? FindCellGroup(string id) => _room.FindCellGroup(id);
    public List<IActionTrigger> GetTriggersOf(string layoutId) => _room.GetTriggersOf(layoutId);
    /// <summary>
    /// Builds a new list, so callers can change it or keep it while the room changes.
    /// </summary>
    public List<SetActionTrigger> GetSetTriggers() => [.. SetTriggersByLayoutId.Values];
    public PoseRecord GetCharacterPoseState(int resourceId) => PoseStateResolver.ResolveCharacter(resourceId);
    public PoseRecord GetCostumePoseState(int resourceId) => PoseStateResolver.ResolveCostume(resourceId);
}
