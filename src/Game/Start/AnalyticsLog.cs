using System.Globalization;

namespace Ostra;

/// <summary>How the game is played, as lines of a file beside the player's data. Nothing of it leaves the machine.</summary>
public sealed class AnalyticsLog : IAnalyticsService
{
    const long MostBytes = 1 << 20;
    static string File => Files.Path("analytics.log");

    public AnalyticsLog()
    {
        if (new FileInfo(File) is { Exists: true, Length: > MostBytes } old) old.Delete();
    }

    public void SendDesignEvent(string id) => Write(id);
    public void SendAttributionEvent(string token) => Write("attribution " + token);

    static void Write(string line) => System.IO.File.AppendAllText(File, string.Create(CultureInfo.InvariantCulture, $"{DateTime.UtcNow:u} {line}\n"));
}
