namespace Shared.UI;

/// <summary>Shows a blurred screenshot, which isn't updated.</summary>
public abstract class BlurView : Component
{
    protected RawImage _blurRawImage = null!;
    int _strength = 2;
    Texture? _screenshot;
    Texture? _blurred;

    /// <summary>Takes ownership of the screenshot, and disposes it with the view.</summary>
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

/// <summary>Blurs a screenshot that the caller has taken, and disposes it with the view.</summary>
public sealed class AdditiveSceneBlurView : BlurView
{
    public void Show(Texture texture) => ShowBlurred(texture);
}

/// <summary>Takes the screenshot when <see cref="Capture"/> is called.</summary>
public sealed class BlurScreenView : BlurView
{
    public Task Capture(CancellationToken token = default) => CaptureAsync(token);
}

/// <summary>Takes the screenshot when the view starts or, if <c>_isAutoStart</c> is off, when <see cref="Show"/> is called.</summary>
public sealed class DualBlurScreenCapture : BlurView
{
    bool _isAutoStart = true;

    protected override void OnStart()
    {
        if (_isAutoStart) Node.Run(Show);
    }

    public Task Show() => CaptureAsync(Node.Life);
}

/// <summary>Blurs the image of its camera while it is enabled.</summary>
[Needs(typeof(Camera))]
public sealed class CameraBlurView : Component
{
    protected override void OnShow() => Get<Camera>()!.Blurred = true;
    protected override void OnHide() => Get<Camera>()!.Blurred = false;
}
