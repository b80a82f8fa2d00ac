using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Searches go depth first, parents before children, and start at the node itself.</summary>
public sealed partial class Node
{
    /// <summary>The first component of this kind on the node itself; interfaces count too.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in CollectionsMarshal.AsSpan(_components))
            if (component is T found) return found;
        return null;
    }

    /// <summary>Returns the first component of this type here or below, or the first for which <paramref name="isMeant"/> returns true.</summary>
    public T? Below<T>(bool inactive = false, Func<T, bool>? isMeant = null) where T : class
    {
        if (!inactive && !IsActive) return null;
        return FindBelow(inactive, isMeant);
    }

    T? FindBelow<T>(bool inactive, Func<T, bool>? isMeant) where T : class
    {
        foreach (var component in CollectionsMarshal.AsSpan(_components))
            if (component is T match && isMeant?.Invoke(match) != false) return match;
        foreach (var child in CollectionsMarshal.AsSpan(_children))
            if ((inactive || child._active) && child.FindBelow(inactive, isMeant) is { } found) return found;
        return null;
    }

    public T[] All<T>(bool inactive = false) where T : class
    {
        if (!inactive && !IsActive) return [];
        var found = new List<T>();
        Collect(found, inactive);
        return [.. found];
    }

    void Collect<T>(List<T> found, bool inactive) where T : class
    {
        foreach (var component in CollectionsMarshal.AsSpan(_components))
            if (component is T match) found.Add(match);
        foreach (var child in CollectionsMarshal.AsSpan(_children))
            if (inactive || child._active) child.Collect(found, inactive);
    }

    /// <summary>The nearest component of this kind here or above.</summary>
    public T? Above<T>() where T : class
    {
        for (var node = this; node is not null; node = node.Parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>The camera of its canvas, or the main one.</summary>
    public Camera? ShownBy
    {
        get
        {
            for (var node = this; node is not null; node = node.Parent)
                if (node.Canvas?.Camera is { } camera) return camera;
            return Camera.Main;
        }
    }

    /// <summary>Returns the first node of this name here or below, even if it is inactive. "panel/title" finds "title" below "panel".</summary>
    public Node? Find(string name)
    {
        var slash = name.IndexOf('/');
        if (slash < 0) return FindOne(name);
        return FindOne(name[..slash])?.Find(name[(slash + 1)..]);
    }

    Node? FindOne(string name)
    {
        if (Name == name) return this;
        foreach (var child in _children)
            if (child.FindOne(name) is { } found) return found;
        return null;
    }
}
