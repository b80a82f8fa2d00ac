using SkiaSharp;

namespace Engine;

/// <summary>A clip as one camera sees it.</summary>
/// <param name="VisibleBounds">The bounds of its visible part, in whole pixels of the target.</param>
/// <param name="IsRotated">Whether it is rotated, or lies within a rotated one.</param>
/// <param name="Parent">The index of the clip around it, or -1.</param>
/// <param name="Rect">The rectangle in its node's units.</param>
/// <param name="Matrix">From the node's units to the pixels of the target.</param>
readonly record struct ClipArea(SKRect VisibleBounds, bool IsRotated, int Parent, SKRect Rect, Matrix3x2 Matrix);
