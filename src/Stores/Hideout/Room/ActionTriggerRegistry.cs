namespace Ostra.Stores;

/// <summary>Holds all triggers of the room, and finds those that an element meets.</summary>
public sealed class ActionTriggerRegistry
{
    const string Everybody = "";

    readonly Dictionary<string, List<IActionTrigger>> _byKey = new() { [Everybody] = [] };
    /// <summary>The triggers for several elements, in the order in which they were added: it decides between two group actions of the same size.</summary>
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

    /// <summary>Returns the triggers that apply to the element, whether it meets them or not.</summary>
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
