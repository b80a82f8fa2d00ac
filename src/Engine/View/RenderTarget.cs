namespace Engine;

/// <summary>
/// A texture that a camera fills: give it to <see cref="Camera.Target"/> and show it in a <see cref="RawImage"/>. It is painted only in
/// frames in which something shows it, and by <see cref="Camera.RenderOnce"/>. Where the camera sees nothing it is transparent.
/// </summary>
public sealed class RenderTarget : Texture
{
    Sheet? _sheet;
    long _version;

    public RenderTarget(int width, int height) : base(Math.Max(1, width), Math.Max(1, height))
    {
        _sheet = new Sheet(Width, Height);
        _sheet.Clear();
        Image = _sheet.View();
    }

    internal Sheet? Sheet => _sheet;
    internal override long Version => _version;
    internal override Blitter.Raster Raster => _sheet?.Raster ?? default;

    /// <summary>The frame in which something showed it last.</summary>
    internal long WantedIn { get; set; } = -1;

    internal void Changed() => _version++;

    public override void Dispose()
    {
        base.Dispose();
        _sheet?.Dispose();
        _sheet = null;
        GC.SuppressFinalize(this);
    }
}
