namespace Engine;

/// <summary>
/// A texture that a camera fills: give it to <see cref="Camera.Target"/> and show it in a <see cref="RawImage"/>. It is painted only in
/// frames in which something shows it. Where the camera sees nothing it is transparent.
/// </summary>
public sealed class RenderTarget : Texture
{
    readonly Vector2 _sizeOnScreen;
    PixelBuffer? _buffer;
    long _version;

    /// <summary>Creates a texture that is as sharp as the window, even after the player has resized that.</summary>
    /// <param name="shown">The size in which it is shown, in pixels of the reference screen.</param>
    public RenderTarget(Vector2 shown) : base(1, 1)
    {
        _sizeOnScreen = shown;
        Open();
    }

    internal PixelBuffer? Buffer => _buffer;
    internal override long Version => _version;
    internal override Blitter.Raster Raster => _buffer?.Raster ?? default;

    /// <summary>The frame in which something showed it last.</summary>
    internal long LastShownFrame { get; set; } = -1;

    internal void IncreaseVersion() => _version++;

    /// <summary>Adapts the size if the window has been resized.</summary>
    internal void FollowWindow()
    {
        if (_buffer is null || SizeInPixels(_sizeOnScreen) == (Width, Height)) return;
        Dispose();
        Open();
    }

    void Open()
    {
        (Width, Height) = SizeInPixels(_sizeOnScreen);
        _buffer = new PixelBuffer(Width, Height);
        _buffer.Clear();
        Image = _buffer.AsImage();
    }

    static (int Width, int Height) SizeInPixels(Vector2 shown)
    {
        // Multiply first, so that a full-screen picture is exactly as wide as the window.
        var size = Display.IsShown ? shown * Display.Area.Height / Camera.Screen.Y : shown;
        return (Math.Max(1, (int)size.X), Math.Max(1, (int)size.Y));
    }

    public override void Dispose()
    {
        base.Dispose();
        _buffer?.Dispose();
        _buffer = null;
        GC.SuppressFinalize(this);
    }
}
