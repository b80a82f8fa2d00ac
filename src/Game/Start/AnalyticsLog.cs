using System.Globalization;

namespace Ostra;

/// <summary>How the game is played, as lines of a file beside the player's data. Nothing of it leaves the machine.</summary>
public sealed class AnalyticsLog : IAnalyticsService, IPushMessagingService
{
    const long MostBytes = 1 << 20;
    static string File => Files.Path("analytics.log");

    public void Start(string userId)
    {
        if (new FileInfo(File) is { Exists: true, Length: > MostBytes } old) old.Delete();
        Write($"player {userId}");
    }

    public void SendDesignEvent(string id, float? value) =>
        Write(value is null ? id : string.Create(CultureInfo.InvariantCulture, $"{id} {value}"));

    /// <summary>Desktops have nobody who sends messages to a game; the player's id is noted all the same.</summary>
    public Task<bool> IsAvailableAsync() => Task.FromResult(true);
    public void SetUserId(string userId) => Write($"messages for {userId}");

    /// <summary>What can't be written is left out: no count is worth a broken game.</summary>
    internal static void Write(string line)
    {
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
