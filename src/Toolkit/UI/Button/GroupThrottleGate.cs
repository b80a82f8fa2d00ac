namespace Shared.UI;

/// <summary>
/// One gate for each group of controls: a value that passes closes it for a while, on every screen. It guards against
/// two taps on different controls that were meant as one.
/// </summary>
public static class GroupThrottleGate
{
    static readonly Dictionary<string, double> ClosedUntil = [];

    /// <summary>
    /// Passes the value on if the group's gate is open, and then closes it. This uses real time, so that it also works while the game's clock is paused.
    /// </summary>
    public static void Pass<T>(Observer<T> observer, T value, string groupName, TimeSpan reopenInterval)
    {
        if (ClosedUntil.TryGetValue(groupName, out var until) && Time.RealNow < until) return;
        observer.OnNext(value);
        ClosedUntil[groupName] = Time.RealNow + reopenInterval.TotalSeconds - Time.Tolerance;
    }

    public static void Reopen(string groupName) => ClosedUntil.Remove(groupName);
    public static void ResetAll() => ClosedUntil.Clear();
}
