namespace Ostra;

public enum LoadingScreenKind
{
    /// <summary>A small busy indicator above the scene.</summary>
    Indicator,
    /// <summary>A picture that covers the whole screen, with tips.</summary>
    Animation,
}

/// <summary>Covers the screen while the game waits.</summary>
public interface ILoadingScreen
{
    bool IsShowing { get; }
    Task ShowAsync(LoadingScreenKind kind, CancellationToken cancellation);
    /// <summary>Ends one request for this kind of loading screen. If another kind is shown, it stays.</summary>
    Task HideAsync(CancellationToken cancellation, LoadingScreenKind kind);
}

public static class LoadingScreens
{
    /// <summary>Shows the busy indicator, which blocks all input, until the work is done. It is hidden even if the caller was cancelled.</summary>
    public static async Task<T> CoverAsync<T>(this ILoadingScreen? screen, Func<Task<T>> work)
    {
        if (screen is null) return await work();
        await screen.ShowAsync(LoadingScreenKind.Indicator, CancellationToken.None);
        try
        {
            return await work();
        }
        finally
        {
            await screen.HideAsync(CancellationToken.None, LoadingScreenKind.Indicator);
        }
    }

    /// <inheritdoc cref="CoverAsync{T}"/>
    public static Task CoverAsync(this ILoadingScreen? screen, Func<Task> work) => screen.CoverAsync(async () =>
    {
        await work();
        return true;
    });
}
