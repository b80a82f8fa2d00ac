using SkiaSharp;

namespace Engine;

/// <summary>A part of a drawing that is too large to be painted as a whole.</summary>
sealed class PartDrawing(Drawing whole, SKRect part) : Drawing, IEquatable<PartDrawing>
{
    readonly Drawing _whole = whole;

    public override SKRect Bounds { get; } = part;

    public override void Paint(SKCanvas canvas) => _whole.Paint(canvas);

    public bool Equals(PartDrawing? other) => other is not null && _whole.Equals(other._whole) && Bounds == other.Bounds;
    public override bool Equals(object? other) => Equals(other as PartDrawing);
    public override int GetHashCode() => HashCode.Combine(_whole, Bounds);
}
