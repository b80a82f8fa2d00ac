using System.Reflection;

namespace Ostra.Debugging;

/// <summary>Finds all pages of the debug panel, and their entries.</summary>
static class DebugPages
{
    const BindingFlags OwnPublicMembers = BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    /// <summary>Created once, so that the pages keep their values.</summary>
    static readonly OstraDebugOptions[] All = [.. typeof(OstraDebugOptions).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(OstraDebugOptions))).OrderBy(type => type.Name, StringComparer.Ordinal).Select(Create)];

    static OstraDebugOptions Create(Type type) =>
        type == typeof(HideOutDebugOptions) ? HideOutDebugOptions.Instance : (OstraDebugOptions)Activator.CreateInstance(type)!;

    public static IEnumerable<OstraDebugOptions> In(IReadOnlyList<string> scenes) => All.Where(page => scenes.Any(page.IsEnable));

    public static string NameOf(OstraDebugOptions page) => page.GetType().Name.Replace("DebugOptions", "").Replace("Options", "");

    public static List<DebugEntry> EntriesOf(OstraDebugOptions page)
    {
        var properties = page.GetType().GetProperties(OwnPublicMembers).Where(property => property.CanWrite);
        var methods = page.GetType().GetMethods(OwnPublicMembers).Where(method => !method.IsSpecialName && method.GetParameters().Length == 0);
        return
        [
            .. properties.Select(ValueOf),
            .. methods.Select(method => ButtonOf(page, method)).OfType<DebugEntry>(),
            .. page.GetDynamicOptionContainer(),
        ];

        DebugValue ValueOf(PropertyInfo property) =>
            new(property.Name, property.PropertyType, () => property.GetValue(page)!, value => property.SetValue(page, value));
    }

    static DebugButton? ButtonOf(OstraDebugOptions page, MethodInfo method)
    {
        if (method.ReturnType == typeof(Task)) return new(method.Name, method.CreateDelegate<Func<Task>>(page));
        if (method.ReturnType != typeof(void)) return null;
        var press = method.CreateDelegate<Action>(page);
        return new(method.Name, () =>
        {
            press();
            return Task.CompletedTask;
        });
    }
}
