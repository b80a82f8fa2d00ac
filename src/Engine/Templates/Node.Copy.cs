namespace Engine;

public sealed partial class Node
{
    /// <summary>The part of the template that this node was created from, if any.</summary>
    internal NodePlan? Plan { get; set; }

    /// <summary>
    /// Copies a node with its current state: creates it again from its template, then copies position, look,
    /// texts and what is switched on. Children that code has added are copied too. Subscriptions aren't.
    /// </summary>
    public Node Copy(Node? parent = null)
    {
        var copy = CreateCopy(parent);
        copy.Wake();
        return copy;
    }

    /// <summary>Updates the texts that templates took from the tables, after a change of the language.</summary>
    public void RefreshLabels()
    {
        if (Plan?.Label?.Text is { } words && Get<IShowsText>() is { } text) text.Value = words;
        foreach (var child in Children) child.RefreshLabels();
    }

    Node CreateCopy(Node? parent)
    {
        var copy = Plan is { } plan ? NodeBuilder.Build(plan, parent, this) : Create(Name, parent);
        copy.CopyFrom(this);
        return copy;
    }

    void CopyFrom(Node original)
    {
        Name = original.Name;
        Layer = original.Layer;
        Active = original.Active;
        CopyComponents(original);
        if (original.Box is { } box) MakeBox().CopyFrom(box);
        else Place.LocalPosition = original.Place.LocalPosition;
        Place.LocalRotation = original.Place.LocalRotation;
        Place.LocalScale = original.Place.LocalScale;
        Place.Offset = original.Place.Offset;
        Place.OffsetAngles = original.Place.OffsetAngles;

        var unmatched = _children.ToList();
        var order = new List<Node>();
        foreach (var child in original.Children)
        {
            // Several children can come from the same plan, for example copies that code has added.
            // Copy each into a node that was already built from that plan or, if none is left, into a new one.
            if (child.Plan is { } plan && unmatched.Find(c => c.Plan == plan) is { } same)
            {
                unmatched.Remove(same);
                same.CopyFrom(child);
                order.Add(same);
            }
            else order.Add(child.CreateCopy(this));
        }
        foreach (var leftover in unmatched) leftover.Destroy();
        if (order.Count > 0) _children = order;
    }

    void CopyComponents(Node original)
    {
        foreach (var component in original.Components)
        {
            var same = _components.Find(c => c.GetType() == component.GetType());
            if (same is null)
            {
                same = ComponentType.Of(component.GetType()).Create();
                Attach(same);
            }
            same.Enabled = component.Enabled;
            ComponentCopier.Copy(component, same);
        }
    }
}
