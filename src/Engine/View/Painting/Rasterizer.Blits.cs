using SkiaSharp;

namespace Engine;

/// <summary>Images that the <see cref="Blitter"/> draws.</summary>
sealed partial class Rasterizer
{
    /// <summary>The maximum number of rotated clips within each other.</summary>
    const int MaxRotatedClips = 4;

    /// <summary>Each thread's memory for soft images at half their size.</summary>
    readonly ThreadLocal<ScratchImage> _halfSizeImages = new(static () => new());

    /// <summary>Whether a command can be painted by the <see cref="Blitter"/>. Fills aren't included.</summary>
    public bool CanBlit(in DrawCommand command) => command.Kind switch
    {
        _ when _commands.IsRotated(command.Clip) && command.Kind != DrawKind.Image => false,
        // The edges of an unrotated texture must stay sharp, which only Skia does. For cached images this isn't necessary.
        DrawKind.Image when command.CachedImage is null => command is { Part.IsEmpty: true, Matrix.M12: not 0, Raster.Pixels: not 0 },
        DrawKind.Image => command.Part.IsEmpty || command.Matrix.IsUpright(),
        DrawKind.Batch => command.Filter is null,
        _ => false,
    };

    /// <param name="area">The part of the screen to paint.</param>
    /// <param name="left">The column of the screen that is the target's first one.</param>
    /// <param name="top">The row of the screen that is the target's first one.</param>
    void Blit(in DrawCommand command, SKRectI area, in Blitter.Raster target, int left, int top)
    {
        if (command.Clip >= 0) area.Intersect(SKRectI.Round(_commands.ClipAt(command.Clip).VisibleBounds));
        if (!command.Part.IsEmpty) area.Intersect(SKRectI.Round(command.Matrix.Map(command.Part)));
        if (area.Width <= 0 || area.Height <= 0) return;
        var isAdditive = command.Blend == SKBlendMode.Plus;
        var matrix = command.Matrix;
        matrix.Translation -= new Vector2(left, top);
        area.Offset(-left, -top);
        if (command.Batch is { } batch)
        {
            batch.Blit(target, matrix, isAdditive, area);
            return;
        }
        // Without a filter, only the alpha of the colour counts.
        var color = command.Filter is null ? command.Color | Painter.White : command.Color;
        var ink = new Ink(color, command.ReplacesColor, isAdditive);
        if (_commands.IsRotated(command.Clip)) BlitInRotatedClips(command, color, target, matrix, area, left, top);
        else if (command.IsSoft && matrix.M12 != 0) BlitHalfSize(target, command.Raster, matrix, ink, area);
        else Blitter.Draw(target, command.Raster, matrix, ink, area);
    }

    /// <summary>Draws an image within rotated clips, row by row. Pixels that lie partly inside are drawn with that part of the opacity.</summary>
    void BlitInRotatedClips(in DrawCommand command, uint color, in Blitter.Raster target, in Matrix3x2 matrix, SKRectI area, int left, int top)
    {
        Span<Vector3> sides = stackalloc Vector3[4 * MaxRotatedClips];
        var count = 0;
        for (var clip = command.Clip; _commands.IsRotated(clip) && count < sides.Length; clip = _commands.ClipAt(clip).Parent)
            count = AddSides(_commands.ClipAt(clip), sides, count, left, top);
        sides = sides[..count];
        var isAdditive = command.Blend == SKBlendMode.Plus;
        var ink = new Ink(color, command.ReplacesColor, isAdditive);
        for (var y = area.Top; y < area.Bottom; y++)
        {
            var (outerLeft, outerRight) = PixelsInside(sides, y, -.5f, area);
            var (innerLeft, innerRight) = PixelsInside(sides, y, .5f, area);
            if (innerLeft < innerRight) Blitter.Draw(target, command.Raster, matrix, ink, new(innerLeft, y, innerRight, y + 1));
            else
            {
                innerLeft = outerRight;
                innerRight = outerRight;
            }
            // The pixels on either side of the inner ones lie only partly inside.
            foreach (var (from, to) in (ReadOnlySpan<(int, int)>)[(outerLeft, innerLeft), (innerRight, outerRight)])
                for (var x = from; x < to; x++)
                {
                    var alpha = (uint)MathF.Round((color >> 24) * PartInside(sides, x, y));
                    var partialInk = new Ink(alpha << 24 | color & Painter.White, command.ReplacesColor, isAdditive);
                    Blitter.Draw(target, command.Raster, matrix, partialInk, new(x, y, x + 1, y + 1));
                }
        }
    }

    /// <summary>Adds the sides of a clip. For each side, x * X + y * Y + Z is how far inside a point (x, y) lies.</summary>
    static int AddSides(in ClipArea clip, Span<Vector3> sides, int count, int left, int top)
    {
        var rect = clip.Rect;
        ReadOnlySpan<Vector2> corners =
            [new(rect.Left, rect.Top), new(rect.Right, rect.Top), new(rect.Right, rect.Bottom), new(rect.Left, rect.Bottom)];
        var middle = Vector2.Transform((corners[0] + corners[2]) / 2, clip.Matrix);
        for (var i = 0; i < 4; i++)
        {
            var from = Vector2.Transform(corners[i], clip.Matrix);
            var to = Vector2.Transform(corners[(i + 1) % 4], clip.Matrix);
            var along = to - from;
            var across = new Vector2(-along.Y, along.X) / MathF.Max(along.Length(), 1e-6f);
            if (Vector2.Dot(across, middle - from) < 0) across = -across;
            sides[count++] = new(across, Vector2.Dot(across, new Vector2(left, top) - from));
        }
        return count;
    }

    /// <summary>Returns the range of pixels in a row whose centres lie at least this far inside all sides.</summary>
    static (int Left, int Right) PixelsInside(ReadOnlySpan<Vector3> sides, int y, float distance, SKRectI area)
    {
        var left = area.Left + .5f;
        var right = area.Right - .5f;
        foreach (var side in sides)
        {
            var rest = distance - side.Y * (y + .5f) - side.Z;
            if (side.X > 1e-5f) left = MathF.Max(left, rest / side.X);
            else if (side.X < -1e-5f) right = MathF.Min(right, rest / side.X);
            else if (rest > 0) return (area.Left, area.Left);
        }
        var first = (int)MathF.Ceiling(left - .5f);
        var end = (int)MathF.Floor(right - .5f) + 1;
        return first < end ? (first, end) : (area.Left, area.Left);
    }

    /// <summary>Returns how much of a pixel lies inside all sides, from 0 to 1.</summary>
    static float PartInside(ReadOnlySpan<Vector3> sides, int x, int y)
    {
        var part = 1f;
        foreach (var side in sides) part *= Math.Clamp(side.X * (x + .5f) + side.Y * (y + .5f) + side.Z + .5f, 0, 1);
        return part;
    }

    /// <summary>
    /// Draws a soft image rotated at half its size, and then enlarges it, as rotating takes three times as long
    /// as enlarging. The half-size pixels have the same positions in all areas, so that these fit together.
    /// </summary>
    void BlitHalfSize(in Blitter.Raster target, in Blitter.Raster image, in Matrix3x2 matrix, in Ink ink, SKRectI area)
    {
        var left = (area.Left >> 1) - 1;
        var top = (area.Top >> 1) - 1;
        var half = _halfSizeImages.Value!.Open((area.Right + 1 >> 1) + 1 - left, (area.Bottom + 1 >> 1) + 1 - top);
        Blitter.Draw(half, image, matrix * Matrix3x2.CreateScale(.5f) * Matrix3x2.CreateTranslation(-left, -top), ink.OnTransparent,
            new(0, 0, half.Width, half.Height));
        if ((area.Left & 1) == 0) Blitter.DrawDoubled(target, half, left, top, ink.IsAdditive, area);
        else Blitter.Draw(target, half, Matrix3x2.CreateTranslation(left, top) * Matrix3x2.CreateScale(2),
            new(uint.MaxValue, false, ink.IsAdditive), area);
    }
}
