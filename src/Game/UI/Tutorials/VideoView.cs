namespace Ostra.UI;

/// <summary>A short video inside a screen. Whenever it starts, changes or ends, an overlay fades in and out to hide the cut.</summary>
public sealed class VideoView : Component
{
    const float FadeSeconds = .3f, StartSeconds = .2f;

    VideoPlayer _videoPlayer = null!;
    Image _overlay = null!;
    RawImage _video = null!;
    CancellationTokenSource? _change;

    public void Setup()
    {
        _videoPlayer.Prepared.Subscribe(_ => _video.Texture = _videoPlayer.Texture).AddTo(this);
        _video.Node.Active = false;
        _overlay.Node.Active = false;
        _overlay.Color = _overlay.Color.WithAlpha(0);
    }

    /// <summary>Sets whether videos are repeated. If not, a video plays once, and its last frame stays.</summary>
    public void SetIsNextLoop(bool isLoop) => _videoPlayer.Loop = isLoop;

    /// <param name="clip">The video to show, or null to restart the current one.</param>
    public void Show(VideoClip? clip) => Change(async token =>
    {
        _video.Node.Active = false;
        if (clip is not null) _videoPlayer.Clip = clip;
        _videoPlayer.Stop();
        _overlay.Node.Active = true;
        await _overlay.Fade(1, FadeSeconds).Wait(token);
        _videoPlayer.Play();
        _video.Node.Active = true;
        await Wait.Seconds(StartSeconds, token);
        await _overlay.Fade(0, FadeSeconds).Wait(token);
    });

    public void Hide() => Change(async token =>
    {
        await _overlay.Fade(1, FadeSeconds).Wait(token);
        _video.Node.Active = false;
        _videoPlayer.Stop();
        await _overlay.Fade(0, FadeSeconds).Wait(token);
        _overlay.Node.Active = false;
    });

    /// <summary>Starts a change. If another one is still running, it is cancelled.</summary>
    void Change(Func<CancellationToken, Task> steps)
    {
        _change?.Cancel();
        _change = CancellationTokenSource.CreateLinkedTokenSource(Node.Life);
        var token = _change.Token;
        Node.Run(() => steps(token));
    }
}
