namespace Ostra.UI.Ads;

/// <summary>Covers the screen before and after an ad. Shows one kind of loading screen at a time, and ignores other requests until that is hidden.</summary>
public sealed class AdLoadingScreen : ILoadingScreen
{
    readonly LoadingLayer _layer = new("AdLoadingScreen");
    LoadingScreenKind _shown;

    public bool ShowsTips { get => _layer.ShowTips; set => _layer.ShowTips = value; }
    public bool IsShowing => _layer.IsCovered;

    public void Setup(Vector2 referenceResolution, int cameraDepth) => _layer.Setup(referenceResolution, cameraDepth);

    public async Task ShowAsync(LoadingScreenKind kind, CancellationToken cancellation)
    {
        cancellation.ThrowIfCancellationRequested();
        if (IsShowing) return;
        _shown = kind;
        if (kind == LoadingScreenKind.Indicator) _layer.ShowIndicator();
        else await _layer.ShowViewAsync(cancellation);
    }

    public async Task HideAsync(CancellationToken cancellation, LoadingScreenKind kind)
    {
        if (kind != _shown || !IsShowing) return;
        try
        {
            await _layer.HideViewAsync(cancellation);
        }
        finally
        {
            _layer.Clear();
        }
    }
}
