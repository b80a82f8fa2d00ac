namespace Ostra.Stores;

/// <summary>Holds all triggers of the room, and finds those whose condition an element fulfils.</summary>
public sealed class ActionTriggerRegistry
{
    const string AnyElement = "";

    readonly Dictionary<string, List<IActionTrigger>> _byKey = new() { [AnyElement] = [] };
    /// <summary>
    /// The triggers for several elements, in the order in which they were added. Of two
    /// group actions with the same number of participants, the first one is chosen.
    /// </summary>
    readonly List<IActionTrigger> _forSeveral = [];

    public void Add(IActionTrigger trigger)
    {
        if (trigger.Keys is [var key])
        {
            if (!_byKey.TryGetValue(key, out var triggers)) _byKey[key] = triggers = [];
            triggers.Add(trigger);
        }
        else if (!_forSeveral.Contains(trigger)) _forSeveral.Add(trigger);
    }

    public void Remove(IActionTrigger trigger)
    {
        if (trigger.Keys is not [var key]) _forSeveral.Remove(trigger);
        else _byKey.GetValueOrDefault(key)?.Remove(trigger);
    }

    /// <summary>Returns the triggers that apply to the element, whether it meets them or not.</summary>
    public IEnumerable<IActionTrigger> GetTriggersFor(string layoutId)
    {
        var own = layoutId == AnyElement ? [] : _byKey.GetValueOrDefault(layoutId) ?? [];
        return _byKey[AnyElement].Concat(own).Concat(_forSeveral.Where(trigger => trigger.Keys.Contains(layoutId)));
    }

    public List<TriggeredAction> GetTriggeredActions(ILayoutElement element)
    {
        var seen = new HashSet<string>();
        var met = new List<TriggeredAction>();
        foreach (var trigger in GetTriggersFor(element.LayoutId))
        {
            var isMetByEarlier = trigger.TriggerId != "" && seen.Contains(trigger.TriggerId);
            if (isMetByEarlier || !trigger.Accepts(element)) continue;
            seen.Add(trigger.TriggerId);
            met.Add(new(element, trigger));
        }
        return met;
    }
}
