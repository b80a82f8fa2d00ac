namespace Ostra.OutGame.Story;

public enum StoryVideoEndType
{
    Hide = 0,
    /// <summary>The last frame stays visible.</summary>
    KeepShowing = 1,
}

/// <summary>Plays a video inside a story.</summary>
public sealed class StoryVideoView : Component
{
    VideoPlayer _videoPlayer = null!;
    RawImage _rawImage = null!;

    public void Setup() => _rawImage.Enabled = false;

    /// <summary>Plays a video to its end. Returns at once if it is missing.</summary>
    public async Task PlayAsync(string path, StoryVideoEndType endType, CancellationToken token)
    {
        if (ResourceLoader.LoadStoryMovie<VideoClip>(path) is not { } clip) return;
        _videoPlayer.Clip = clip;
        var ended = _videoPlayer.RoundEnded.FirstAsync(token);
        _videoPlayer.Prepared.Take(1).Subscribe(_ =>
        {
            _rawImage.Texture = _videoPlayer.Texture;
            _rawImage.Enabled = true;
        }).AddTo(this);
        _videoPlayer.Prepare();
        _videoPlayer.Play();
        await ended;
        _rawImage.Enabled = endType == StoryVideoEndType.KeepShowing;
    }
}
