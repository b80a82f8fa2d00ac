using System.Reflection;

namespace Ostra.Tests;

/// <summary>Finds actions without a handler: buttons that do nothing, missions that never progress, rewards that never come.</summary>
public static class ActionHandlers
{
    public static IEnumerable<string> MissingInCode()
    {
        var calls = new[] { "Rules", "Battle", "Stores", "Game" }.Select(Assembly.Load).SelectMany(GenericCalls)
            .Where(call => call.GetGenericArguments() is [{ IsGenericParameter: false }])
            .ToLookup(PartOf, call => call.GetGenericArguments()[0].Name);
        return calls["published"].Except(calls["handled"]);

        static string PartOf(MethodBase call) => call.Name.StartsWith("Publish", StringComparison.Ordinal) ? "published"
            : call.DeclaringType == typeof(EventBus) ? "handled" : "";
    }

    /// <summary>All generic methods that an assembly calls, each with the types that it calls them with.</summary>
    static IEnumerable<MethodBase> GenericCalls(Assembly assembly)
    {
        const int Table = 0x2B000000;
        for (var row = 1; ; row++)
        {
            MethodBase? call = null;
            try
            {
                call = assembly.ManifestModule.ResolveMethod(Table + row);
            }
            catch (ArgumentOutOfRangeException)
            {
                yield break;
            }
            catch (Exception error) when (error is BadImageFormatException or ArgumentException)
            {
                // Called with a type parameter of its caller.
            }
            if (call is not null) yield return call;
        }
    }
}
