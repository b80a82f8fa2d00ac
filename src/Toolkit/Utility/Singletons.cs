namespace Shared.Utility;

/// <summary>Can forget all singletons that were ever used, so that a test starts without any.</summary>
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
