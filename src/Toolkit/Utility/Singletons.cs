namespace Shared.Utility;

/// <summary>Knows every singleton that was ever used, so that a test can start with none.</summary>
public static class Singletons
{
    static readonly List<Action> Forget = [];

    internal static void Add(Action forget)
    {
        lock (Forget) Forget.Add(forget);
    }

    public static void ForgetAll()
    {
        lock (Forget)
            foreach (var forget in Forget) forget();
    }
}
