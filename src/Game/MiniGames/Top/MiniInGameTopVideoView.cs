namespace Ostra.MiniGames;

/// <summary>Plays a video of the game in a loop. Without one, the still picture behind it is visible.</summary>
[Needs(typeof(VideoPlayer))]
public sealed class MiniInGameTopVideoView : Component
{
    VideoPlayer _videoPlayer = null!;
    RawImage _rawImage = null!;

    public void Show(string path)
    {
        _rawImage.Enabled = false;
        if (ResourceLoader.LoadVideoClip<VideoClip>(path) is not { } clip) return;
        _videoPlayer.Clip = clip;
        _videoPlayer.Loop = true;
        _videoPlayer.Prepared.Take(1).Subscribe(_ =>
        {
            _rawImage.Texture = _videoPlayer.Texture;
            _rawImage.Enabled = true;
            _videoPlayer.Play();
        }).AddTo(this);
        _videoPlayer.Prepare();
    }
}
