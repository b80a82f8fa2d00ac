using Shared.Utility;

namespace Ostra;

/// <summary>The platform's service for push messages. It also counts active players.</summary>
public interface IPushMessagingService
{
    /// <summary>Checks what the service needs, and repairs it if it can.</summary>
    Task<bool> IsAvailableAsync();
    void SetUserId(string userId);
}

public static class PushMessagingStarter
{
    /// <summary>Starts the service in the background. If that fails, the game goes on without it.</summary>
    public static async void Start(string userId)
    {
        try
        {
            if (Locator.Instance.Resolve<IPushMessagingService>() is { } service && await service.IsAvailableAsync())
                service.SetUserId(userId);
        }
        catch (Exception failure)
        {
            Log.Warning($"push messages not available: {failure.Message}");
        }
    }
}
