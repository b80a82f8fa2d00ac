using SkiaSharp;

namespace Engine;

/// <summary>Where things lie on the sheet, at which size, and what clips leave of them.</summary>
sealed partial class Painter
{
    /// <summary>A clip as one camera sees it.</summary>
    struct Cut
    {
        /// <summary>The bounds of its visible part, in whole pixels.</summary>
        public SKRect Rect;
        public bool Turned;
        public int Parent;
        public Matrix3x2 Matrix;
        public SKRect Local;
    }

    Cut[] _cuts = new Cut[32];
    int _cutCount;

    /// <summary>Returns the matrix from the world to the pixels of a sheet.</summary>
    public static Matrix3x2 ViewOf(Camera camera, Sheet sheet)
    {
        var back = Quaternion.Inverse(camera.Place.Rotation);
        var scale = sheet.Height / (2 * camera.Size);
        var x = Vector3.Transform(Vector3.UnitX, back) * scale;
        var y = Vector3.Transform(Vector3.UnitY, back) * scale;
        var place = camera.Place.Position;
        var view = new Matrix3x2(x.X, -x.Y, y.X, -y.Y, 0, 0);
        var middle = new Vector2(sheet.Width / 2f, sheet.Height / 2f);
        view.Translation = middle - Vector2.Transform(new(place.X, place.Y), view) - place.Z * DeepOf(camera, sheet);
        return view;
    }

    /// <summary>Returns how many pixels one unit of depth moves things on the sheet: 0, unless the camera is tilted.</summary>
    static Vector2 DeepOf(Camera camera, Sheet sheet)
    {
        if (camera.Place.Rotation is { X: 0, Y: 0 }) return default;
        var deep = Vector3.Transform(Vector3.UnitZ, Quaternion.Inverse(camera.Place.Rotation)) * (sheet.Height / (2 * camera.Size));
        return new(deep.X, -deep.Y);
    }

    /// <summary>
    /// Returns the size and rotation in which a cached image is made: usually exactly those in which it is seen. What
    /// rotates or grows is instead transformed from an image of its normal size, so that motion needs no new images. What
    /// is turned by 90 degrees gets an image that is turned as well, as rotating it in each frame takes five times as long.
    /// </summary>
    Matrix3x2 BaseOf(in Matrix3x2 place, in Matrix3x2 full, bool exact)
    {
        if (exact) return full with { M31 = 0, M32 = 0 };
        var usual = new Matrix3x2(place.M11 * _thing.Unit, -place.M12 * _thing.Unit, place.M21 * _thing.Unit, -place.M22 * _thing.Unit, 0, 0);
        if (_thing.IsSoft) return usual;
        if (IsUpright(usual) && IsAcross(full))
            usual = new(0, MathF.CopySign(usual.M11, full.M12), MathF.CopySign(usual.M22, full.M21), 0, 0, 0);
        var ratioX = new Vector2(full.M11, full.M12).Length() / MathF.Max(1e-6f, new Vector2(usual.M11, usual.M12).Length());
        var ratioY = new Vector2(full.M21, full.M22).Length() / MathF.Max(1e-6f, new Vector2(usual.M21, usual.M22).Length());
        var ratio = MathF.Max(ratioX, ratioY);
        if (ratio is >= .5f and <= 1.3f) return usual;
        var step = ratio < .5f ? MathF.Max(1 / 16f, NextPowerOfTwo(ratio)) : MathF.Min(16, NextPowerOfTwo(ratio / 1.3f));
        return usual * step;
    }

    static float NextPowerOfTwo(float value) => MathF.Pow(2, MathF.Ceiling(MathF.Log2(value)));

    /// <summary>Returns the matrix from an item to the sheet. If the camera is tilted, it depends on the item's depth.</summary>
    Matrix3x2 PlaceOf(in DisplayList.Item item, in Matrix3x2 view)
    {
        var place = item.World * view;
        if (_deep == default) return place;
        var x = item.Deep.X * _deep;
        var y = item.Deep.Y * _deep;
        var here = item.Deep.Z * _deep;
        return new(place.M11 + x.X, place.M12 + x.Y, place.M21 + y.X, place.M22 + y.Y, place.M31 + here.X, place.M32 + here.Y);
    }

    static bool IsUpright(in Matrix3x2 m) => m is { M12: 0, M21: 0 };

    /// <summary>Whether the matrix rotates by 90 degrees to the left or right.</summary>
    static bool IsAcross(in Matrix3x2 m) => MathF.Abs(m.M11) < 1e-4f * MathF.Abs(m.M12) && MathF.Abs(m.M22) < 1e-4f * MathF.Abs(m.M21);

    static bool Fits(in Matrix3x2 image, in Matrix3x2 full) =>
        MathF.Abs(image.M11 - full.M11) + MathF.Abs(image.M12 - full.M12) + MathF.Abs(image.M21 - full.M21) + MathF.Abs(image.M22 - full.M22) < 1e-3f;

    /// <summary>Whether a position is so close to a whole pixel that it can be rounded: drawing between pixels takes four times as long.</summary>
    static bool IsNearlyWhole(float place) => MathF.Abs(place - MathF.Round(place)) < .12f;

    int AddCuts(DisplayList list, in Matrix3x2 view)
    {
        var first = _cutCount;
        var clips = list.Clips;
        if (_cuts.Length < first + clips.Length) Array.Resize(ref _cuts, Math.Max(_cuts.Length * 2, first + clips.Length));
        foreach (ref readonly var clip in clips)
        {
            var matrix = clip.World * view;
            var local = new SKRect(clip.Min.X, clip.Min.Y, clip.Max.X, clip.Max.Y);
            var rect = Map(local, matrix);
            rect = new(MathF.Round(rect.Left), MathF.Round(rect.Top), MathF.Round(rect.Right), MathF.Round(rect.Bottom));
            var turned = MathF.Abs(matrix.M12) + MathF.Abs(matrix.M21) > 1e-4f;
            var parent = clip.Parent < 0 ? -1 : first + clip.Parent;
            if (parent >= 0)
            {
                turned |= _cuts[parent].Turned;
                if (!rect.IntersectsWith(_cuts[parent].Rect)) rect = default;
                else rect.Intersect(_cuts[parent].Rect);
            }
            _cuts[_cutCount++] = new Cut { Rect = rect, Turned = turned, Parent = parent, Matrix = matrix, Local = local };
        }
        return first;
    }

    /// <summary>Returns the index of the clip that applies, or -1 if the bounds lie completely inside it.</summary>
    int CutFor(in SKRect bounds)
    {
        var cut = _thing.Cut;
        if (cut < 0) return -1;
        var isInside = !_cuts[cut].Turned && _cuts[cut].Rect.Contains(bounds);
        return isInside ? -1 : cut;
    }

    /// <summary>Whether a clip is rotated, or lies within a rotated one. False for -1.</summary>
    bool IsTurned(int cut) => cut >= 0 && _cuts[cut].Turned;

    bool IsHidden(in SKRect bounds)
    {
        if (!(bounds.Right > 0 && bounds.Bottom > 0 && bounds.Left < _sheet.Width && bounds.Top < _sheet.Height)) return true;
        return _thing.Cut >= 0 && !bounds.IntersectsWith(_cuts[_thing.Cut].Rect);
    }

    public static SKMatrix Skia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);

    /// <summary>Returns the axis-aligned bounds of a transformed rectangle.</summary>
    public static SKRect Map(in SKRect rect, in Matrix3x2 matrix)
    {
        var a = Vector2.Transform(new(rect.Left, rect.Top), matrix);
        var b = Vector2.Transform(new(rect.Right, rect.Top), matrix);
        var c = Vector2.Transform(new(rect.Left, rect.Bottom), matrix);
        var d = Vector2.Transform(new(rect.Right, rect.Bottom), matrix);
        var min = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        var max = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new(min.X, min.Y, max.X, max.Y);
    }
}
