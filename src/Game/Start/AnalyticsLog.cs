using System.Globalization;

namespace Ostra;

/// <summary>
/// Writes what analytics would collect to a file in the data folder, unless the player has opted out. Nothing is sent anywhere.
/// </summary>
public sealed class AnalyticsLog : IAnalyticsService, IPushMessagingService
{
    const string IsOffKey = "is_attribution_off";
    const long MaxLogBytes = 1 << 20;
    static string File => Files.Path("analytics.log");

    /// <summary>Whether the player allows the log. The option is saved.</summary>
    internal static bool IsEnabled
    {
        get => Settings.GetInt(IsOffKey) == 0;
        set => Settings.Set(IsOffKey, value ? 0 : 1);
    }

    public void Start(string userId)
    {
        if (new FileInfo(File) is { Exists: true, Length: > MaxLogBytes } old) old.Delete();
        Write($"player {userId}");
    }

    public void SendDesignEvent(string id, float? value) =>
        Write(value is null ? id : string.Create(CultureInfo.InvariantCulture, $"{id} {value}"));

    /// <summary>Returns true although desktops have no push messages, so that <see cref="SetUserId"/> is called and logs the player's id.</summary>
    public Task<bool> IsAvailableAsync() => Task.FromResult(true);
    public void SetUserId(string userId) => Write($"messages for {userId}");

    /// <summary>Drops the line if the file can't be written, so that the game isn't disturbed.</summary>
    internal static void Write(string line)
    {
        if (!IsEnabled) return;
        try
        {
            System.IO.File.AppendAllText(File, string.Create(CultureInfo.InvariantCulture, $"{DateTime.UtcNow:u} {line}\n"));
        }
        catch (Exception unwritten) when (unwritten is IOException or UnauthorizedAccessException)
        {
            Log.Once(LogKind.Warning, $"analytics event not written: {unwritten.Message}");
        }
    }
}
