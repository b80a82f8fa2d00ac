namespace Shared.Utility;

/// <summary>Finds components in all loaded scenes.</summary>
public static class SceneSearch
{
    public static T? First<T>() where T : Component
    {
        foreach (var scene in Scenes.All)
            foreach (var node in scene.Roots)
                if (node.Below<T>(inactive: true) is { } found) return found;
        return null;
    }

    /// <summary>Returns the active components, starting with the oldest scene.</summary>
    public static IEnumerable<T> All<T>() where T : Component => Scenes.All.SelectMany(scene => scene.Roots).SelectMany(root => root.All<T>());
}
