namespace Ostra.Stores;

/// <summary>Knows all triggers of the room, and which of them an element meets.</summary>
public sealed class ActionTriggerRegistry
{
    const string Everybody = "";

    readonly Dictionary<string, List<IActionTrigger>> _byKey = new() { [Everybody] = [] };
    /// <summary>For several at once.</summary>
    readonly HashSet<IActionTrigger> _shared = [];

    public void Add(IActionTrigger trigger)
    {
        if (trigger.Keys is not [var key]) _shared.Add(trigger);
        else if (_byKey.TryGetValue(key, out var triggers)) triggers.Add(trigger);
        else _byKey[key] = [trigger];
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
