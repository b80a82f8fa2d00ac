namespace Ostra.UI;

/// <summary>Shows the loading indicator, but only if the work takes longer than a moment.</summary>
public static class SlowWork
{
    const float DelaySeconds = .35f;

    public static async Task WatchAsync(Task work)
    {
        await Task.WhenAny(work, Wait.Seconds(DelaySeconds, CancellationToken.None));
        if (work.IsCompleted) await work;
        else await LoadingScreen.Instance.CoverAsync(() => work);
    }

    public static async Task<T> WatchAsync<T>(Task<T> work)
    {
        await WatchAsync((Task)work);
        return await work;
    }
}
