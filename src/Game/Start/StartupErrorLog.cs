using System.Text;

namespace Ostra;

/// <summary>What went wrong with the player's data while the game started. Support gets the file with an inquiry.</summary>
public static class StartupErrorLog
{
    const long MostBytes = 1 << 20;

    public static string InitializeErrorLogPath => Files.Path("InitializeError.log");

    /// <summary>Never takes the place of the failure that it tells of.</summary>
    public static void WriteInitializeError(string stage, Exception failure)
    {
        Log.Exception(failure);
        try
        {
            // Somebody who starts on a full disk every day must not make it fuller.
            if (new FileInfo(InitializeErrorLogPath) is { Exists: true, Length: > MostBytes } old) old.Delete();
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
