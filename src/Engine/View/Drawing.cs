using SkiaSharp;

namespace Engine;

/// <summary>
/// Lines and areas that can be painted at any size. Equal drawings share their finished images, so a drawing never changes.
/// It is painted on several threads at once.
/// </summary>
abstract class Drawing
{
    /// <summary>What it covers, in its own pixels, y down.</summary>
    public abstract SKRect Bounds { get; }

    /// <summary>Of one colour alone, which a tint then replaces.</summary>
    public virtual bool IsPlain => false;

    public abstract void Paint(SKCanvas canvas);
}
