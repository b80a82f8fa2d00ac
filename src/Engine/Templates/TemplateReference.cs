namespace Engine;

/// <summary>What a template can assign to a member: a node, something on a node, or a list of these.</summary>
sealed class TemplateReference
{
    TemplateReference(Type type, Type? list)
    {
        Type = type;
        ListType = list;
    }

    /// <summary>A component or interface, <see cref="Node"/>, <see cref="Place"/> or <see cref="Box"/>.</summary>
    public Type Type { get; }

    /// <summary>The type of the whole list, or null if the member takes a single value.</summary>
    public Type? ListType { get; }

    public bool IsComponent => typeof(Component).IsAssignableFrom(Type);

    /// <summary>Whether a node can only fill it with one of its components. Any node can fill the others.</summary>
    public bool NeedsComponent => !IsOnEveryNode(Type);

    public static TemplateReference? Of(Type type)
    {
        if (CanBeReferenced(type)) return new(type, null);
        if (type.IsArray && CanBeReferenced(type.GetElementType()!)) return new(type.GetElementType()!, type);
        if (!type.IsGenericType || type.GetGenericArguments() is not [var item] || !CanBeReferenced(item)) return null;
        return type.IsAssignableFrom(typeof(List<>).MakeGenericType(item)) ? new(item, type) : null;
    }

    public bool Accepts(ComponentType component) => Type.IsAssignableFrom(component.Type);

    public object? From(Node node)
    {
        if (Type == typeof(Node)) return node;
        if (Type == typeof(Place)) return node.Place;
        if (Type == typeof(Box)) return node.MakeBox();
        foreach (var component in node.Components)
            if (Type.IsInstanceOfType(component)) return component;
        return null;
    }

    public object MakeList(ReadOnlySpan<object?> parts)
    {
        var array = Array.CreateInstance(Type, parts.Length);
        for (var i = 0; i < parts.Length; i++) array.SetValue(parts[i], i);
        return ListType!.IsAssignableFrom(array.GetType()) ? array : Activator.CreateInstance(typeof(List<>).MakeGenericType(Type), array)!;
    }

    static bool IsOnEveryNode(Type type) => type == typeof(Node) || type == typeof(Place) || type == typeof(Box);

    static bool CanBeReferenced(Type type)
    {
        if (IsOnEveryNode(type) || typeof(Component).IsAssignableFrom(type)) return true;
        // Only interfaces that a component could have: not those of streams, lists and the like.
        return type.IsInterface && !type.IsGenericType && type.Namespace?.StartsWith("System", StringComparison.Ordinal) != true;
    }
}
