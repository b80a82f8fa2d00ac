namespace Ostra;

/// <summary>Films that players may watch for a reward.</summary>
public static class RewardedVideoAd
{
    /// <summary>Shows one and tells whether it was seen to its end. None where nobody has films to show: nothing offers them then.</summary>
    public static Func<CancellationToken, Task<bool>>? Screen { get; set; }

    public static bool IsAvailable => Screen is not null;

    /// <summary>False whenever there is nothing to reward, whatever the reason.</summary>
    public static async Task<bool> TryShowAsync(CancellationToken cancellation)
    {
        try
        {
            return Screen is not null && await Screen(cancellation);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error($"a film could not be shown: {error.Message}");
            return false;
        }
        catch (OperationCanceledException)
        {
            return false;
        }
    }
}
