namespace Engine;

/// <summary>Something to tell the player later, if the game is out of sight by then.</summary>
public sealed record Notification(int Id, string Title, string Text, int Badge, DateTimeOffset Due);

/// <summary>
/// Notifications of the system. They are shown only while the game is minimised: one that falls due during play waits for the next
/// pause, unless it is cancelled before. When the game ends, all are lost. They use the system's clock, as game clocks stop during a pause.
/// </summary>
public static class Notifications
{
    static readonly SortedDictionary<int, Notification> Waiting = [];

    public static IReadOnlyCollection<Notification> Scheduled => Waiting.Values;

    /// <summary>The kinds that a player can switch off one by one where the system offers that; desktops do not.</summary>
    public static Dictionary<string, (string Name, string Description)> Channels { get; } = [];

    /// <summary>Schedules a notification. It replaces one with the same id.</summary>
    public static void Schedule(int id, string title, string text, int badge, float seconds) =>
        Waiting[id] = new Notification(id, title, text, badge, TimeProvider.System.GetUtcNow().AddSeconds(seconds));

    public static void Cancel(int id) => Waiting.Remove(id);
    public static void CancelAll() => Waiting.Clear();

    /// <summary>
    /// Shows the notifications that are due. Hosts call this now and then during a pause, and
    /// once just before it ends. If the game isn't paused, they are removed without being shown.
    /// </summary>
    public static void ShowDue(DateTimeOffset now)
    {
        foreach (var due in Waiting.Values.Where(n => n.Due <= now).OrderBy(n => n.Due).ToArray())
        {
            Waiting.Remove(due.Id);
            if (App.IsPaused) App.Host?.Notify(due.Title, due.Text);
        }
    }
}
