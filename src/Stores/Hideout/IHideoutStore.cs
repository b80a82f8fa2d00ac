namespace Ostra.Stores;

/// <summary>The state of the hideout that is open. For another player's hideout, the properties for furnishing stay empty.</summary>
public interface IHideoutStore
{
    ReadOnlyReactiveProperty<PlacementCheck> CheckedPlacement { get; }
    ReadOnlyReactiveProperty<PlacementResult> LastPlacement { get; }
    ReadOnlyReactiveProperty<RemovalResult> LastRemoval { get; }
    Observable<TriggeredAction> TriggeredActions { get; }
    Observable<SetActionTrigger> DissolvedSetTriggers { get; }

    /// <summary>The triggers that apply to the element in hand.</summary>
    ReadOnlyReactiveProperty<ActionTriggerSet?> FocusedTriggers { get; }

    IReadOnlyDictionary<HideoutResourceCategory, IReadOnlyList<OwnedLayoutElement>> OwnedElements { get; }
    IReadOnlyDictionary<HideoutResourceCategory, List<PlacedElement>> PlacedElements { get; }

    ReadOnlyReactiveProperty<LayoutSet?> LoadedLayout { get; }
    ReadOnlyReactiveProperty<LayoutSet?> SavedLayout { get; }

    /// <summary>Whether the room has changed since it was last loaded or saved.</summary>
    ReadOnlyReactiveProperty<bool> HasChanges { get; }

    /// <summary>All actions of the couriers here, as loaded when the hideout opened. Some may not be released yet.</summary>
    IReadOnlyCollection<HideoutAction> AllActions { get; }

    IReadOnlyDictionary<string, HashSet<IActionTrigger>> TriggersByLayoutId { get; }
    IReadOnlyDictionary<string, SetActionTrigger> SetTriggersByLayoutId { get; }
    ReadOnlyReactiveProperty<StagingEvent?> Staging { get; }
    ReadOnlyReactiveProperty<StagingResult?> LastStagingCheck { get; }
    Observable<OwnedLayoutElement> OwnedCountChanged { get; }

    // For stores whose handlers have to run after those of this store.
    int LoadLayoutHandlerId { get; }
    int RemoveElementHandlerId { get; }
    int SaveLayoutHandlerId { get; }

    LocationStatus GetLocationStatus();
    CellGroup? FindCellGroup(string id);

    /// <summary>Returns the active triggers of an element, starting with its group action. Just standing on the floor isn't included.</summary>
    List<IActionTrigger> GetTriggersOf(string layoutId);

    /// <summary>Returns the current group actions, each once per participant.</summary>
    List<SetActionTrigger> GetSetTriggers();

    PoseRecord GetCharacterPoseState(int resourceId);
    PoseRecord GetCostumePoseState(int resourceId);
}
