namespace Shared.UI;

/// <summary>Shows a blurred picture of the screen behind. The picture stays as it was taken.</summary>
public abstract class BlurView : Component
{
    protected RawImage _blurRawImage = null!;
    int _strength = 2;
    Texture? _screenshot;
    Texture? _blurred;

    /// <summary>Takes the picture over: it goes with the view.</summary>
    protected void ShowBlurred(Texture screenshot)
    {
        Release();
        _screenshot = screenshot;
        _blurred = Blur.Of(screenshot, _strength);
        _blurRawImage.Texture = _blurred;
        _blurRawImage.Color = Color.White;
    }

    protected async Task CaptureAsync(CancellationToken token) => ShowBlurred(await Capture.Screen(token));

    protected override void OnDestroy() => Release();

    void Release()
    {
        _screenshot?.Dispose();
        _blurred?.Dispose();
    }
}

/// <summary>Blurs a picture that the caller has taken.</summary>
public sealed class AdditiveSceneBlurView : BlurView
{
    public void Show(Texture texture) => ShowBlurred(texture);
}

/// <summary>Takes the picture when asked.</summary>
public sealed class BlurScreenView : BlurView
{
    public Task Capture(CancellationToken token = default) => CaptureAsync(token);
}

/// <summary>Takes the picture as soon as it is there, unless it is to wait until it is asked.</summary>
public sealed class DualBlurScreenCapture : BlurView
{
    bool _isAutoStart = true;

    protected override void OnStart()
    {
        if (_isAutoStart) Node.Run(Show);
    }

    public Task Show() => CaptureAsync(Node.Life);
}

/// <summary>While it is enabled, its camera's picture is out of focus.</summary>
[Needs(typeof(Camera))]
public sealed class CameraBlurView : Component
{
    protected override void OnShow() => Get<Camera>()!.Blurred = true;
    protected override void OnHide() => Get<Camera>()!.Blurred = false;
}
