/*
 * Shows one video clip on a raw image and reports when it is ready and when it has played through.
 * LoadClip prepares the clip and hands its texture to the image, PlayAsync starts it and listens
 * for its end, and Pause and Play halt and resume it.
 */
namespace Ostra.OutGame.Gacha;

/// <summary>A video of a draw. Its last frame stays visible.</summary>
[Needs(typeof(VideoPlayer))]
public sealed class GachaVideoView : SimpleViewBase
{
    const string Folder = "Movie/Gacha/";

    VideoPlayer _videoPlayer = null!;
    RawImage _rawImage = null!;
    bool _isLoop;
    readonly Subject<Unit> _onLoadComplete = new(), _onPlayEnd = new();
    IDisposable? _endSubscription;
    bool _hasEnded;

    public Observable<Unit> OnLoadComplete => _onLoadComplete;
    public Observable<Unit> OnPlayEnd => _onPlayEnd;

    public override void Setup()
    {
        HideRawImage();
        _videoPlayer.Loop = _isLoop;
    }

    /// <summary>Loads a video. If it doesn't exist, OnLoadComplete never emits.</summary>
    public void LoadClip(string name)
    {
        if (ResourceLoader.LoadVideoClip<VideoClip>(Folder + name) is not { } clip) return;
        _videoPlayer.Clip = clip;
        // Subscribed before Prepare is called, so the event can't be missed; the texture is only
        // taken over once the clip is prepared.
        _videoPlayer.Prepared.Take(1).Subscribe(_ =>
        {
            _rawImage.Texture = _videoPlayer.Texture;
            _onLoadComplete.OnNext(Unit.Default);
        }).AddTo(this);
        _videoPlayer.Prepare();
    }

    public void PlayAsync()
    {
        _endSubscription?.Dispose();
        _videoPlayer.Loop = false;
        _videoPlayer.Started.Take(1).Subscribe(_ => _rawImage.Enabled = true).AddTo(this);
        // Replaces the listener disposed above, so one playback reports its end once. Stop
        // disposes it too, and a stopped video then doesn't emit OnPlayEnd.
        _endSubscription = _videoPlayer.RoundEnded.Take(1).Subscribe(_ =>
        {
            _hasEnded = true;
            _onPlayEnd.OnNext(Unit.Default);
        }).AddTo(this);
        _videoPlayer.Play();
    }

    public void Play()
    {
        // A video that has reached its end isn't started again, which keeps its last frame.
        if (!_hasEnded) _videoPlayer.Play();
    }

    public void Pause() => _videoPlayer.Pause();

    public void Stop()
    {
        _endSubscription?.Dispose();
        _videoPlayer.Stop();
        HideRawImage();
    }

    public void HideRawImage() => _rawImage.Enabled = false;
}
