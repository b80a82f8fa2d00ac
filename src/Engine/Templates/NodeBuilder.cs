using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Creates nodes from their plans, without calling any hooks.</summary>
static class NodeBuilder
{
    /// <summary>Creates a node and everything below it. <paramref name="original"/> is the existing node that it will be a copy of.</summary>
    public static Node Build(NodePlan plan, Node? parent, Node? original = null)
    {
        var made = new Node[plan.Count];
        Make(plan, parent, made, plan.Number);
        Finish(plan, made, plan.Number, original);
        return made[0];
    }

    /// <summary>Creates all nodes of a scene, whose fields can refer to any of them, and returns the topmost ones.</summary>
    public static IEnumerable<Node> Build(NodePlan[] nodes)
    {
        var made = new Node[nodes.Length];
        var roots = nodes.Where(n => n.Parent is null).ToArray();
        foreach (var root in roots) Make(root, null, made, 0);
        foreach (var root in roots) Finish(root, made, 0, null);
        return roots.Select(root => made[root.Number]);
    }

    static void Make(NodePlan plan, Node? parent, Node[] made, int first)
    {
        var node = Node.Create(plan.Name, parent);
        made[plan.Number - first] = node;
        node.Plan = plan;
        if (!plan.Active) node.Active = false;
        if (plan.Layer is { } layer) node.Layer = layer;
        if (plan.Position != default) node.Place.SetPosition(plan.Position);
        if (plan.Angles != default) node.Place.LocalAngles = plan.Angles;
        if (plan.Scale != Vector3.One) node.Place.LocalScale = plan.Scale;
        plan.Box?.Apply(node);
        // A canvas in the world has a box, but also a position of its own.
        if (plan.Box is not null && (plan.Position.X, plan.Position.Y) != default) node.Place.LocalPosition = plan.Position;
        foreach (var component in CollectionsMarshal.AsSpan(plan.Components))
        {
            var part = component.Type.Create();
            node.Attach(part);
            foreach (var (member, value, source) in CollectionsMarshal.AsSpan(component.Values)) Set(part, member, value, source);
            if (part is Canvas canvas) canvas.Bind();
        }
        foreach (var child in CollectionsMarshal.AsSpan(plan.Children)) Make(child, node, made, first);
    }

    static void Finish(NodePlan plan, Node[] made, int first, Node? original)
    {
        var node = made[plan.Number - first];
        for (var i = 0; i < plan.Components.Count; i++)
        {
            var component = plan.Components[i];
            var part = node.Components[i];
            foreach (var binding in component.Bindings)
                if (ValueOf(binding, made, first, original) is { } value) Set(part, binding.Member, value, component.Source);
            if (part is ClipPlayer player) player.Bind(plan.Clips, made, first);
            if (plan.Label?.Text is { } words && part is IShowsText text) text.Value = words;
        }
        foreach (var child in plan.Children) Finish(child, made, first, original);
        plan.Box?.Finish(node);
    }

    static object? ValueOf(Binding binding, Node[] made, int first, Node? original)
    {
        var reference = binding.Member.Reference!;
        var parts = new object?[binding.Nodes.Count];
        for (var i = 0; i < parts.Length; i++)
        {
            var number = binding.Nodes[i].Number - first;
            var node = number >= 0 && number < made.Length ? made[number] : FindOriginal(binding.Nodes[i], original);
            parts[i] = node is null ? null : reference.From(node);
        }
        return reference.ListType is null ? parts[^1] : reference.MakeList(parts);
    }

    /// <summary>If only a part of an object is copied, references to nodes outside of that part lead to the original object.</summary>
    static Node? FindOriginal(NodePlan plan, Node? original)
    {
        for (var above = original?.Parent; above is not null; above = above.Parent)
            if (above.Plan is { } at && Contains(at, plan)) return FindMade(above, plan);
        return null;
    }

    static bool Contains(NodePlan above, NodePlan plan) =>
        above.Template == plan.Template && above.Number <= plan.Number && plan.Number < above.Number + above.Count;

    static Node? FindMade(Node node, NodePlan plan)
    {
        if (node.Plan == plan) return node;
        foreach (var child in node.Children)
            if (FindMade(child, plan) is { } found) return found;
        return null;
    }

    static void Set(Component part, Member member, object value, in AttributeValue source)
    {
        try
        {
            member.Set(part, value);
        }
        catch (Exception error)
        {
            Log.Once(LogKind.Error,
                $"{source.File}({source.Line}): {part.GetType().Name}.{member.Name}: {(error.InnerException ?? error).Message}");
        }
    }
}
