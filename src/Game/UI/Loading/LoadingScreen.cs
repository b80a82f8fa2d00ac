namespace Ostra.UI;

/// <summary>
/// Covers the screen while the game waits: with a small indicator, or between two scenes with a picture and tips.
/// Requests are counted, so that it stays until all of them have ended. The picture takes precedence over the indicator.
/// </summary>
public sealed class LoadingScreen : Singleton<LoadingScreen>, ILoadingScreen
{
    readonly LoadingLayer _layer = new("LoadingScreen");
    readonly int[] _wanted = new int[2];
    TaskCompletionSource? _leaving;

    /// <summary>Whether the picture comes with tips. Switched off on the title screen.</summary>
    public bool ShowTips { get => _layer.ShowTips; set => _layer.ShowTips = value; }

    public bool IsShowing => _layer.IsCovered;
    /// <summary>Whether the indicator was requested, even if something else is shown.</summary>
    public bool IsIndicatorRequested => _wanted[(int)LoadingScreenKind.Indicator] > 0;
    public bool IsBetweenScenes => _wanted[(int)LoadingScreenKind.Animation] > 0;

    /// <summary>
    /// Waits until nothing covers the scene any more. Animations at the
    /// beginning of a scene should start after this, or nobody would see them.
    /// </summary>
    public Task WhenGoneAsync(CancellationToken cancellation) => Wait.Until(() => !IsShowing, cancellation);

    /// <inheritdoc cref="WhenGoneAsync"/>
    public static void WhenGone(Component view, Action begin) => view.Node.Run(async () =>
    {
        await Instance.WhenGoneAsync(view.Node.Life);
        begin();
    });

    public void Setup(Vector2 referenceResolution, int cameraDepth) => _layer.Setup(referenceResolution, cameraDepth);

    public async Task ShowAsync(LoadingScreenKind kind, CancellationToken cancellation)
    {
        cancellation.ThrowIfCancellationRequested();
        _wanted[(int)kind]++;
        if (kind == LoadingScreenKind.Indicator)
        {
            if (!IsShowing) _layer.ShowIndicator();
        }
        else if (!_layer.HasView) await _layer.ShowViewAsync(cancellation);
    }

    public async Task HideAsync(CancellationToken cancellation, LoadingScreenKind kind)
    {
        ref var wanted = ref _wanted[(int)kind];
        if (wanted > 0) wanted--;
        await UncoverAsync(kind, cancellation);
    }

    /// <summary>Hides everything, however often it was requested. The title screen does so, where the game starts over.</summary>
    public async Task HideAllAsync(CancellationToken cancellation)
    {
        Array.Clear(_wanted);
        await UncoverAsync(LoadingScreenKind.Animation, cancellation);
        await UncoverAsync(LoadingScreenKind.Indicator, cancellation);
    }

    async Task UncoverAsync(LoadingScreenKind kind, CancellationToken cancellation)
    {
        if (_wanted[(int)kind] > 0) return;
        if (kind == LoadingScreenKind.Indicator)
        {
            if (_layer.HasIndicator) _layer.Clear();
        }
        else if (_leaving is { } leaving) await leaving.Task;   // its animation can't be started twice
        else if (_layer.HasView)
        {
            var gone = _leaving = new(TaskCreationOptions.RunContinuationsAsynchronously);
            try
            {
                await _layer.HideViewAsync(cancellation);
            }
            finally
            {
                _layer.Clear();
                _leaving = null;
                gone.SetResult();
                if (_wanted[(int)LoadingScreenKind.Animation] > 0) await _layer.ShowViewAsync(CancellationToken.None);
                else if (_wanted[(int)LoadingScreenKind.Indicator] > 0) _layer.ShowIndicator();
            }
        }
    }
}
