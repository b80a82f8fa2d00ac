namespace Shared.Utility;

/// <summary>Can forget all singletons that were ever used, so that a test starts without any.</summary>
public static class Singletons
{
    static readonly List<Action> ForgetActions = [];

    internal static void Add(Action forget)
    {
        lock (ForgetActions) ForgetActions.Add(forget);
    }

    public static void ForgetAll()
    {
        lock (ForgetActions)
            foreach (var forget in ForgetActions) forget();
    }
}
