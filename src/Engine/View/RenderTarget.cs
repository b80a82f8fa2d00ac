namespace Engine;

/// <summary>
/// A texture that a camera fills: give it to <see cref="Camera.Target"/> and show it in a <see cref="RawImage"/>. It is painted only in
/// frames in which something shows it. Where the camera sees nothing it is transparent.
/// </summary>
public sealed class RenderTarget : Texture
{
    readonly Vector2 _shown;
    Sheet? _sheet;
    long _version;

    /// <summary>Creates a texture that is as sharp as the window, even after the player has resized that.</summary>
    /// <param name="shown">The size in which it is shown, in pixels of the reference screen.</param>
    public RenderTarget(Vector2 shown) : base(1, 1)
    {
        _shown = shown;
        Open();
    }

    internal Sheet? Sheet => _sheet;
    internal override long Version => _version;
    internal override Blitter.Raster Raster => _sheet?.Raster ?? default;

    /// <summary>The frame in which something showed it last.</summary>
    internal long WantedIn { get; set; } = -1;

    internal void Changed() => _version++;

    /// <summary>Adapts the size if the window has been resized.</summary>
    internal void FollowWindow()
    {
        if (_sheet is null || PixelsOf(_shown) == (Width, Height)) return;
        Dispose();
        Open();
    }

    void Open()
    {
        (Width, Height) = PixelsOf(_shown);
        _sheet = new Sheet(Width, Height);
        _sheet.Clear();
        Image = _sheet.View();
    }

    static (int Width, int Height) PixelsOf(Vector2 shown)
    {
        // Multiply first, so that a full-screen picture is exactly as wide as the window.
        var size = Display.IsShown ? shown * Display.Area.Height / Camera.Screen.Y : shown;
        return (Math.Max(1, (int)size.X), Math.Max(1, (int)size.Y));
    }

    public override void Dispose()
    {
        base.Dispose();
        _sheet?.Dispose();
        _sheet = null;
        GC.SuppressFinalize(this);
    }
}
