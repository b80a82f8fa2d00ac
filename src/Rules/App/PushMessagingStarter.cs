using Shared.Utility;

namespace Ostra;

/// <summary>The platform's service for messages from the makers, which also counts who plays.</summary>
public interface IPushMessagingService
{
    /// <summary>Checks what the service needs, and repairs it if it can.</summary>
    Task<bool> IsAvailableAsync();
    void SetUserId(string userId);
}

public static class PushMessagingStarter
{
    /// <summary>Nobody waits for it. Without the service the game goes on.</summary>
    public static async void Start(string userId)
    {
        try
        {
            if (Locator.Instance.Resolve<IPushMessagingService>() is { } service && await service.IsAvailableAsync())
                service.SetUserId(userId);
        }
        catch (Exception failure)
        {
            Log.Warning($"no messages: {failure.Message}");
        }
    }
}
