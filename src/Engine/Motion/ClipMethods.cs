using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

namespace Engine;

/// <summary>Finds the methods that clips call by name. They take no argument, an int, a string or an enum.</summary>
static class ClipMethods
{
    const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    static readonly ConcurrentDictionary<(Type, string, bool), Action<object, string?>?> Known = new();

    public static Action<object, string?>? Find(Type component, in ClipEvent call) =>
        Known.GetOrAdd((component, call.Method, call.Argument is not null), static key => Find(key.Item1, key.Item2, key.Item3));

    static Action<object, string?>? Find(Type component, string name, bool hasArgument)
    {
        for (var type = component; type is not null && type != typeof(Component); type = type.BaseType)
        {
            foreach (var method in type.GetMethods(Declared))
            {
                if (method.Name != name) continue;
                var parameters = method.GetParameters();
                if (parameters.Length == 0) return (target, _) => Invoke(method, target);
                if (parameters.Length > 1) continue;
                var wanted = parameters[0].ParameterType;
                if (wanted == typeof(string)) return (target, text) => Invoke(method, target, text ?? "");
                if (wanted == typeof(int))
                    return (target, text) =>
                        Invoke(method, target, int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0);
                if (wanted.IsEnum && hasArgument) return (target, text) => Invoke(method, target, Enum.Parse(wanted, text!));
            }
        }
        return null;
    }

    static void Invoke(MethodInfo method, object target, params object?[] arguments) =>
        method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, arguments, null);
}
