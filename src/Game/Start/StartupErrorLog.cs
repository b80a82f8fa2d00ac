using System.Text;

namespace Ostra;

/// <summary>Logs errors at startup to a file. If the game can't start, it is uploaded with the player's inquiry to support.</summary>
public static class StartupErrorLog
{
    const long MaxLogBytes = 1 << 20;

    public static string InitializeErrorLogPath => Files.Path("InitializeError.log");

    /// <summary>Doesn't throw if the file can't be written, as that would hide the original error.</summary>
    public static void WriteInitializeError(string stage, Exception failure)
    {
        Log.Exception(failure);
        try
        {
            // Limit the size: with a full disk, every start adds an error.
            if (new FileInfo(InitializeErrorLogPath) is { Exists: true, Length: > MaxLogBytes } old) old.Delete();
            File.AppendAllText(InitializeErrorLogPath,
                $"timestamp : {DateTime.Now} \n app_version : {App.Version} \n os_name:{App.System} \n "
                + $"{stage} error : {failure} \n {Environment.NewLine}", new UTF8Encoding(false));
        }
        catch (Exception unwritten) when (unwritten is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"startup error log not written: {unwritten.Message}");
        }
    }
}
