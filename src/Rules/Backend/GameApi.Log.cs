namespace Ostra;

public sealed partial class GameApi
{
    /// <summary>Tells the backend's log without waiting. What gets lost there never disturbs the game.</summary>
    public async void LogAction(ActionLogType type, string text)
    {
        try
        {
            await SendActionLog(type, text);
        }
        catch (Exception error)
        {
            Log.Warning($"action log {type} was not sent: {error.Message}");
        }
    }
}
