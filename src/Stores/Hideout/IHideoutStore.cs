namespace Ostra.Stores;

/// <summary>The state of the room on show. Where it can only be looked at, whatever belongs to furnishing stays empty.</summary>
public interface IHideoutStore
{
    ReadOnlyReactiveProperty<PlacementCheck> CheckedPlacement { get; }
    ReadOnlyReactiveProperty<PlacementResult> LastPlacement { get; }
    ReadOnlyReactiveProperty<RemovalResult> LastRemoval { get; }
    Observable<TriggeredAction> TriggeredActions { get; }
    Observable<SetActionTrigger> DissolvedSetTriggers { get; }

    /// <summary>What the element in hand could do.</summary>
    ReadOnlyReactiveProperty<ActionTriggerSet?> FocusedTriggers { get; }

    IReadOnlyDictionary<HideoutResourceCategory, IReadOnlyList<OwnedLayoutElement>> OwnedElements { get; }
    IReadOnlyDictionary<HideoutResourceCategory, List<PlacedElement>> PlacedElements { get; }

    ReadOnlyReactiveProperty<LayoutSet?> LoadedLayout { get; }
    ReadOnlyReactiveProperty<LayoutSet?> SavedLayout { get; }

    /// <summary>The room isn't as it was loaded or saved.</summary>
    ReadOnlyReactiveProperty<bool> HasChanges { get; }

    /// <summary>All that couriers do here, as it was when the hideout opened.</summary>
    IReadOnlyCollection<HideoutAction> AllActions { get; }

    IReadOnlyDictionary<string, HashSet<IActionTrigger>> TriggersByLayoutId { get; }
    IReadOnlyDictionary<string, SetActionTrigger> SetTriggersByLayoutId { get; }
    ReadOnlyReactiveProperty<StagingEvent?> Staging { get; }
    ReadOnlyReactiveProperty<StagingResult?> LastStagingCheck { get; }
    Observable<OwnedLayoutElement> OwnedCountChanged { get; }

    // For stores that come after this one.
    int LoadLayoutHandlerId { get; }
    int RemoveElementHandlerId { get; }
    int SaveLayoutHandlerId { get; }

    LocationStatus GetLocationStatus();
    CellGroup? FindCellGroup(string id);

    /// <summary>What the element does, the scene first. Standing on the floor is nothing special.</summary>
    List<IActionTrigger> GetTriggersOf(string layoutId);

    /// <summary>The scenes that are on, once for each who takes part.</summary>
    List<SetActionTrigger> GetSetTriggers();

    PoseRecord GetCharacterPoseState(int resourceId);
    PoseRecord GetCostumePoseState(int resourceId);
}
