namespace Ostra;

/// <summary>Tells the backend's log what happened, without anybody waiting for it or failing with it.</summary>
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
