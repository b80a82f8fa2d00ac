namespace Ostra.Stores;

/// <summary>Knows all triggers of the room, and which of them an element meets.</summary>
public sealed class ActionTriggerRegistry
{
    const string Everybody = "";

    readonly Dictionary<string, List<IActionTrigger>> _byKey = new() { [Everybody] = [] };
    /// <summary>For several at once, in the order in which they came: it tells which of two scenes is played.</summary>
    readonly List<IActionTrigger> _shared = [];

    public void Add(IActionTrigger trigger)
    {
        if (trigger.Keys is [var key])
        {
            if (!_byKey.TryGetValue(key, out var triggers)) _byKey[key] = triggers = [];
            triggers.Add(trigger);
        }
        else if (!_shared.Contains(trigger)) _shared.Add(trigger);
    }

    public void Remove(IActionTrigger trigger)
    {
        if (trigger.Keys is not [var key]) _shared.Remove(trigger);
        else _byKey.GetValueOrDefault(key)?.Remove(trigger);
    }

    /// <summary>What is about the element, whether it is met or not.</summary>
    public IEnumerable<IActionTrigger> GetTriggersFor(string layoutId)
    {
        var own = layoutId == Everybody ? [] : _byKey.GetValueOrDefault(layoutId) ?? [];
        return _byKey[Everybody].Concat(own).Concat(_shared.Where(trigger => trigger.Keys.Contains(layoutId)));
    }

    public List<TriggeredAction> GetTriggeredActions(ILayoutElement element)
    {
        var seen = new HashSet<string>();
        var met = new List<TriggeredAction>();
        foreach (var trigger in GetTriggersFor(element.LayoutId))
        {
            if (trigger.TriggerId != "" && seen.Contains(trigger.TriggerId) || !trigger.Accepts(element)) continue;
            seen.Add(trigger.TriggerId);
            met.Add(new(element, trigger));
        }
        return met;
    }
}
