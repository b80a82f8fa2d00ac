namespace Ostra.InGame.View;

/// <summary>Dims everything but what is highlighted, and blocks taps meanwhile.</summary>
[Needs(typeof(Image))]
public sealed class FocusShade : Component
{
    const float DimmedAlpha = .5f, FadeSeconds = .3f;

    Image _image = null!;
    Tween? _fade;

    protected override void OnCreate() => _image.TakesTaps = false;

    /// <param name="whenGone">Runs when it has faded out.</param>
    public void Show(bool isShown, Action? whenGone = null)
    {
        _fade?.Kill();
        // The player can go on as soon as the fade-out begins.
        _image.TakesTaps = isShown;
        _fade = _image.Fade(isShown ? DimmedAlpha : 0, FadeSeconds).OnEnd(() =>
        {
            if (!isShown) whenGone?.Invoke();
        });
    }
}
