using SkiaSharp;

namespace Engine;

/// <summary>
/// Many copies of one image, painted in one go. The arrays are longer than needed, because the painting call takes whole
/// arrays: what is not in use has no size.
/// </summary>
sealed class Swarm
{
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    public SKRotationScaleMatrix[] Places = [];
    public SKRect[] Parts = [];
    public SKColor[] Colors = [];
    public bool Tinted;
    int _used;

    public void Resize(int count)
    {
        if (count > Places.Length)
        {
            var size = (int)System.Numerics.BitOperations.RoundUpToPowerOf2((uint)Math.Max(16, count));
            Array.Resize(ref Places, size);
            Array.Resize(ref Parts, size);
            Array.Resize(ref Colors, size);
        }
        for (var i = count; i < _used; i++) (Places[i], Parts[i], Colors[i]) = (default, default, default);
        _used = count;
    }

    public void Paint(SKCanvas canvas, SKPaint paint, SKImage? image)
    {
        if (image is null) return;
        if (Tinted) canvas.DrawAtlas(image, Parts, Places, Colors, SKBlendMode.Modulate, Smooth, paint);
        else canvas.DrawAtlas(image, Parts, Places, Smooth, paint);
    }
}
