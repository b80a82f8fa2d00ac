namespace Ostra.Stores;

/// <summary>A rule by which an element in the hideout begins to do something.</summary>
public interface IActionTrigger
{
    /// <summary>The elements it is about. One empty text stands for all.</summary>
    IReadOnlyList<string> Keys { get; }

    /// <summary>Of several triggers with one id an element meets only the first. An empty id is none.</summary>
    string TriggerId => "";

    bool Accepts(ILayoutElement element);
}

public sealed record TriggeredAction(ILayoutElement Element, IActionTrigger Trigger);

/// <summary>Wherever the element is.</summary>
public sealed class AlwaysActionTrigger : IActionTrigger
{
    public IReadOnlyList<string> Keys { get; } = [""];
    public bool Accepts(ILayoutElement element) => true;
}

/// <summary>On one group of cells.</summary>
/// <param name="key">The element that it is for; empty for all.</param>
public abstract class GroupActionTrigger(CellGroup group, string key) : IActionTrigger
{
    public CellGroup Group { get; } = group;
    public IReadOnlyList<string> Keys { get; } = [key];
    public bool Accepts(ILayoutElement element) => element.OnGroupId == Group.Id;
}

public sealed class OnGroundActionTrigger(CellGroup group) : GroupActionTrigger(group, "");

/// <summary>Somebody sits down.</summary>
/// <param name="animationStateName">What sitting there looks like.</param>
public sealed class OnFurnitureActionTrigger(CellGroup group, string targetId, string animationStateName)
    : GroupActionTrigger(group, targetId)
{
    public string AnimationStateName { get; } = animationStateName;
}

/// <summary>Whoever is on the seat moves with the furniture.</summary>
/// <param name="anchor">The element hangs there from now on.</param>
public sealed class FurnitureCellActionTrigger(CellGroup group, Node? anchor) : GroupActionTrigger(group, "")
{
    public Node? Anchor { get; } = anchor;
}
