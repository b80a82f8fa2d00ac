namespace Ostra.Stores;

/// <summary>A condition under which an element in the hideout starts an action.</summary>
public interface IActionTrigger
{
    /// <summary>The layout ids of the elements to which the trigger applies. A single empty string stands for all.</summary>
    IReadOnlyList<string> Keys { get; }

    /// <summary>If several triggers have the same id, an element meets only the first. Triggers with an empty id are independent.</summary>
    string TriggerId => "";

    bool Accepts(ILayoutElement element);
}

public sealed record TriggeredAction(ILayoutElement Element, IActionTrigger Trigger);

/// <summary>Is met wherever the element is.</summary>
public sealed class AlwaysActionTrigger : IActionTrigger
{
    public IReadOnlyList<string> Keys { get; } = [""];
    public bool Accepts(ILayoutElement element) => true;
}

/// <summary>Is met while the element is on one group of cells.</summary>
/// <param name="key">The layout id of the element to which the trigger applies; empty for all.</param>
public abstract class GroupActionTrigger(CellGroup group, string key) : IActionTrigger
{
    public CellGroup Group { get; } = group;
    public IReadOnlyList<string> Keys { get; } = [key];
    public bool Accepts(ILayoutElement element) => element.OnGroupId == Group.Id;
}

public sealed class OnGroundActionTrigger(CellGroup group) : GroupActionTrigger(group, "");

/// <summary>Is met when a courier is on a seat.</summary>
/// <param name="animationStateName">The animation for sitting there.</param>
public sealed class OnFurnitureActionTrigger(CellGroup group, string targetId, string animationStateName)
    : GroupActionTrigger(group, targetId)
{
    public string AnimationStateName { get; } = animationStateName;
}

/// <summary>Is met by whatever is on a seat of the furniture.</summary>
/// <param name="anchor">The furniture's node to which its sitters belong.</param>
public sealed class FurnitureCellActionTrigger(CellGroup group, Node? anchor) : GroupActionTrigger(group, "")
{
    public Node? Anchor { get; } = anchor;
}
