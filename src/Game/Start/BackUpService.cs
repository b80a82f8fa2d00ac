namespace Ostra;

/// <summary>Backs up the player's data to the object storage.</summary>
public static class BackUpService
{
    public static BackUpAgent? Agent { get; set; }

    /// <summary>Runs in the background. Failures are only logged.</summary>
    public static async void StartBackup()
    {
        try
        {
            if (CommonConstants.GetInt("backup_upload_enabled") == 0 || Agent is not { } agent) return;
            if (AccountAPI.GetUserId() is { Length: > 0 } id) Log.Info($"backup: {await agent.BackUp(id, TimeUtility.Now)}");
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
    }
}
