namespace Ostra.Stores;

/// <summary>
/// Keeps track of what stands where in one room of the hideout. Checks whether an element can stand in its place,
/// puts it there or removes it, and reports the actions that couriers start because of that. This part: placing.
/// </summary>
public sealed partial class LayoutModel
{
    /// <summary>The id of the floor's cell group.</summary>
    public const string GroundGroupId = "0";

    readonly Dictionary<string, CellGroup> _cellGroups = [];
    readonly Dictionary<string, HashSet<IActionTrigger>> _triggersByLayoutId = [];
    readonly Dictionary<string, SetActionTrigger> _setTriggersByLayoutId = [];

    public Signal<TriggeredAction> TriggeredActions { get; } = new();
    /// <summary>Reports when an element stops taking part in a group action: once for each participant.</summary>
    public Signal<SetActionTrigger> DissolvedSetTriggers { get; } = new();
    public ActionTriggerRegistry TriggerRegistry { get; private set; } = new();
    /// <summary>The triggers that each element met when it was placed, without group actions.</summary>
    public IReadOnlyDictionary<string, HashSet<IActionTrigger>> TriggersByLayoutId => _triggersByLayoutId;
    /// <summary>The group action in which each element takes part.</summary>
    public IReadOnlyDictionary<string, SetActionTrigger> SetTriggersByLayoutId => _setTriggersByLayoutId;

    /// <summary>Empties the room, and loads what can be placed in it.</summary>
    public void Initialize(CellIndex gridSize, string groundGroupId = GroundGroupId)
    {
        _cellGroups.Clear();
        _triggersByLayoutId.Clear();
        _setTriggersByLayoutId.Clear();
        var ground = new CellGroup(groundGroupId, gridSize);
        AddCellGroups([ground]);
        TriggerRegistry = new();
        TriggerRegistry.Add(new OnGroundActionTrigger(ground));
        TriggerRegistry.Add(new AlwaysActionTrigger());
        LoadOwnedElements();
    }

    public CellGroup? FindCellGroup(string id) => _cellGroups.GetValueOrDefault(id);

    /// <summary>Adds groups of cells: the floor, or the seats of a piece of furniture.</summary>
    public void AddCellGroups(IEnumerable<CellGroup> groups)
    {
        foreach (var group in groups) _cellGroups.Add(group.Id, group);
    }

    public void RemoveCellGroups(IEnumerable<CellGroup> groups)
    {
        foreach (var group in groups) _cellGroups.Remove(group.Id);
    }

    public PlacementCheck Validate(ILayoutElementView element)
    {
        if (FindCellGroup(element.OnGroupId) is not { } group) return Refused(PlacementFailure.InvalidCellGroup);
        if (element.Category == LayoutElementCategory.Furniture && group.Id != GroundGroupId)
            return Refused(PlacementFailure.FurnitureOnInnerCell);

        var placeable = group.GetPlaceableOffsets(element);
        var valid = new CellSelection(element.At(placeable), group.Id);
        if (placeable.Count == element.NeedCellIndexes.Count) return new(true, valid, element, PlacementFailure.Non, null);
        var blocked = element.NeedCellIndexes.Where(offset => !placeable.Contains(offset));
        return new(false, valid, element, PlacementFailure.ContainsCannotLayoutCell, new(element.At([.. blocked]), group.Id));

        PlacementCheck Refused(PlacementFailure failure) => new(false, null, element, failure, new(element.Footprint(), element.OnGroupId));
    }

    /// <summary>Puts the element where it is, without checking whether it can stand there.</summary>
    public PlacementResult Place(ILayoutElementView element)
    {
        if (GroupOf(element) is not { } group) return default;
        group.Occupy(element);
        foreach (var trigger in ConditionalsOf(element)) TriggerRegistry.Add(trigger);

        var category = element.Category.ToResource();
        if (FindOwned(category, element.ResourceId) is { } owned) _placed[category].Add(new(owned, element));
        AssignJointActions();
        foreach (var action in TriggerRegistry.GetTriggeredActions(element).Where(action => action.Trigger is not SetActionTrigger))
        {
            if (!_triggersByLayoutId.TryGetValue(element.LayoutId, out var triggers)) _triggersByLayoutId[element.LayoutId] = triggers = [];
            triggers.Add(action.Trigger);
            TriggeredActions.Publish(action);
        }
        return new(new(element.Footprint(), group.Id), element);
    }

    /// <summary>
    /// Assigns couriers to group actions. The courier who was placed last chooses first, and takes the action with the most participants; the others then
    /// choose from what is left. The result depends only on the positions and the order of placing, so a room that is opened again shows the same actions.
    /// </summary>
    void AssignJointActions()
    {
        var before = _setTriggersByLayoutId.ToArray();
        _setTriggersByLayoutId.Clear();
        var begun = new List<TriggeredAction>();
        foreach (var courier in _placed[HideoutResourceCategory.Character].AsEnumerable().Reverse().Select(placed => placed.View))
        {
            if (_setTriggersByLayoutId.ContainsKey(courier.LayoutId)) continue;
            var possible = TriggerRegistry.GetTriggersFor(courier.LayoutId).OfType<SetActionTrigger>()
                .Where(scene => !scene.Keys.Any(_setTriggersByLayoutId.ContainsKey) && scene.Accepts(courier));
            var scene = possible.MaxBy(scene => scene.Keys.Count);
            if (scene is null) continue;
            foreach (var member in scene.Keys) _setTriggersByLayoutId[member] = scene;
            if (!before.Any(old => old.Value == scene)) begun.Add(new(courier, scene));
        }
        foreach (var (member, scene) in before)
            if (_setTriggersByLayoutId.GetValueOrDefault(member) != scene) DissolvedSetTriggers.Publish(scene);
        foreach (var action in begun) TriggeredActions.Publish(action);
    }

    /// <summary>Removes the element. Couriers on it stay in the room.</summary>
    public RemovalResult Take(ILayoutElementView element)
    {
        if (GroupOf(element) is not { } group) return default;
        group.Vacate(element);
        _triggersByLayoutId.Remove(element.LayoutId);
        foreach (var trigger in ConditionalsOf(element)) TriggerRegistry.Remove(trigger);
        if (_placed.TryGetValue(element.Category.ToResource(), out var placed))
            placed.RemoveAll(other => ReferenceEquals(other.View, element));
        AssignJointActions();
        return new(new(element.Footprint(), group.Id), element);
    }

    /// <summary>Returns the active triggers of an element, starting with its group action. Just standing on the floor isn't included.</summary>
    public List<IActionTrigger> GetTriggersOf(string layoutId)
    {
        var triggers = new List<IActionTrigger>();
        if (_setTriggersByLayoutId.TryGetValue(layoutId, out var scene)) triggers.Add(scene);
        if (_triggersByLayoutId.TryGetValue(layoutId, out var others))
            triggers.AddRange(others.Where(trigger => trigger is not OnGroundActionTrigger));
        return triggers;
    }

    static IReadOnlyList<IActionTrigger> ConditionalsOf(ILayoutElement element) => (element as IConditionalElement)?.Conditionals ?? [];

    CellGroup? GroupOf(ILayoutElement element)
    {
        var group = FindCellGroup(element.OnGroupId);
        if (group is null) Log.Error("invalidCellGroup : " + element.OnGroupId);
        return group;
    }
}
