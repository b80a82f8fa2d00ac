namespace ATT;

/// <summary>Plays the video that shows the way through the system's settings.</summary>
[Needs(typeof(RawImage)), Needs(typeof(VideoPlayer))]
public sealed class AttVideoPlayer : Component
{
    RawImage image = null!;
    VideoPlayer player = null!;

    protected override void OnUpdate()
    {
        if (player.Texture is { } picture) image.Texture = picture;
    }

    public void PlayOnUi() => player.Play();
    public void StopOnUi() => player.Stop();
}
