namespace Ostra.UI.Ads;

/// <summary>Covers the screen before and after an ad. Shows one kind of loading screen at a time, and ignores other requests until that is hidden.</summary>
public sealed class AdLoadingScreen : ILoadingScreen
{
    readonly LoadingStage _stage = new("AdLoadingScreen");
    LoadingScreenKind _shown;

    public bool ShowsTips { get => _stage.ShowTips; set => _stage.ShowTips = value; }
    public bool IsShowing => _stage.IsCovered;

    public void Setup(Vector2 referenceResolution, int cameraDepth) => _stage.Setup(referenceResolution, cameraDepth);

    public async Task ShowAsync(LoadingScreenKind kind, CancellationToken cancellation)
    {
        cancellation.ThrowIfCancellationRequested();
        if (IsShowing) return;
        _shown = kind;
        if (kind == LoadingScreenKind.Indicator) _stage.ShowIndicator();
        else await _stage.ShowViewAsync(cancellation);
    }

    public async Task HideAsync(CancellationToken cancellation, LoadingScreenKind kind)
    {
        if (kind != _shown || !IsShowing) return;
        try
        {
            await _stage.HideViewAsync(cancellation);
        }
        finally
        {
            _stage.Clear();
        }
    }
}
