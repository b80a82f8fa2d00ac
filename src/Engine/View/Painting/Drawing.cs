using SkiaSharp;

namespace Engine;

/// <summary>
/// A vector graphic, which can be painted at any size. It must be immutable, as
/// equal drawings share their cached images and several threads paint it at once.
/// </summary>
abstract class Drawing
{
    /// <summary>What it covers, in its own pixels, y down.</summary>
    public abstract SKRect Bounds { get; }

    /// <summary>Whether it has only one colour, which a tint then replaces.</summary>
    public virtual bool HasOneColor => false;

    public abstract void Paint(SKCanvas canvas);
}
