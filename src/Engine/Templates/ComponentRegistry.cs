using System.Reflection;

namespace Engine;

/// <summary>Finds classes of components by the names that templates call them.</summary>
public static class ComponentRegistry
{
    static readonly HashSet<Assembly> Assemblies = [];
    static readonly Dictionary<string, List<Type>> TypesByName = new(StringComparer.Ordinal);

    static ComponentRegistry() => Register(typeof(Component).Assembly);

    /// <summary>Makes the components of these assemblies available in templates. Any thread can call this, but templates must wait for it.</summary>
    public static void Register(params ReadOnlySpan<Assembly> assemblies)
    {
        lock (Assemblies)
        {
            foreach (var assembly in assemblies)
            {
                if (!Assemblies.Add(assembly)) continue;
                foreach (var type in assembly.GetTypes())
                {
                    if (type.IsAbstract || type.IsGenericType || !typeof(Component).IsAssignableFrom(type)) continue;
                    if (!TypesByName.TryGetValue(type.Name, out var same)) TypesByName[type.Name] = same = [];
                    same.Add(type);
                }
            }
        }
    }

    /// <summary>All registered components, including the engine's own.</summary>
    public static IEnumerable<Type> All => TypesByName.Values.SelectMany(types => types);

    /// <summary>Finds a component by its name: "PieceView", or "Merge.PieceView" if several folders have one.</summary>
    internal static ComponentType? Find(string name, out string fault)
    {
        fault = "";
        var found = TypesByName.GetValueOrDefault(name[(name.LastIndexOf('.') + 1)..]) ?? [];
        if (name.Contains('.')) found = found.FindAll(t => t.FullName!.Replace('+', '.').EndsWith("." + name, StringComparison.Ordinal));
        if (found.Count == 1) return ComponentType.Of(found[0]);
        fault = found.Count == 0
            ? $"no component \"{name}\""
            : $"\"{name}\" can be {string.Join(" or ", found.Select(t => t.FullName))}: put the folder in front";
        return null;
    }
}
