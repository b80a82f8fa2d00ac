namespace Ostra;

public enum LoadingScreenKind
{
    /// <summary>Small and busy, over the scene.</summary>
    Indicator,
    /// <summary>The whole screen, with tips.</summary>
    Animation,
}

/// <summary>Covers the screen while the game waits.</summary>
public interface ILoadingScreen
{
    bool IsShowing { get; }
    Task ShowAsync(LoadingScreenKind kind, CancellationToken cancellation);
    /// <summary>Does nothing when something of another kind is shown.</summary>
    Task HideAsync(CancellationToken cancellation, LoadingScreenKind kind);
}
