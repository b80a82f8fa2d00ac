namespace Shared.ScreenShot;

/// <summary>Takes pictures of a fixed size with a camera that shows nothing otherwise.</summary>
public sealed class ScreenShotPublisher
{
    readonly Camera _target;
    readonly int _width, _height;

    public ScreenShotPublisher(Camera target, int width, int height)
    {
        _target = target;
        _width = width;
        _height = height;
        _target.Enabled = false;
    }

    public Task<Texture> Publish(CancellationToken token = default) => Capture.Camera(_target, _width, _height, token);
}
