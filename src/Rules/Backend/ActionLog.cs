namespace Ostra;

/// <summary>Sends entries to the backend's log, in the background and once the current transaction has been committed. Errors are only logged.</summary>
public static class ActionLog
{
    public static void Send(ActionLogType type, params IReadOnlyList<string> texts) => _ = SendAsync(type, texts);

    static async Task SendAsync(ActionLogType type, IReadOnlyList<string> texts)
    {
        try
        {
            if (await RecordStore.Instance.IsCommittedAsync()) await GameApi.Instance.SendActionLog(type, texts);
        }
        catch (Exception unsent)
        {
            Log.Warning($"{type} log not sent: {unsent.Message}");
        }
    }
}
