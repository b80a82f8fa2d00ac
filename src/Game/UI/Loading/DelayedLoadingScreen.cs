namespace Ostra.UI;

/// <summary>Shows the loading indicator, but only if the work takes longer than a moment.</summary>
public static class DelayedLoadingScreen
{
    const float DelaySeconds = .35f;

    public static async Task CoverAsync(Task work)
    {
        await Task.WhenAny(work, Wait.Seconds(DelaySeconds, CancellationToken.None));
        if (work.IsCompleted) await work;
        else await LoadingScreen.Instance.CoverAsync(() => work);
    }

    public static async Task<T> CoverAsync<T>(Task<T> work)
    {
        await CoverAsync((Task)work);
        return await work;
    }
}
