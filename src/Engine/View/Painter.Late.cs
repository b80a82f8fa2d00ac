using SkiaSharp;

namespace Engine;

/// <summary>Lets some new things appear a few frames late, when their images are ready, instead of holding up the frame.</summary>
sealed partial class Painter
{
    /// <summary>How many times too large or too small a temporary image may be, until the right one is ready.</summary>
    const float LikeAtRest = 1.5f, LikeInMotion = 2.3f, LikeWhenFaint = 16;

    /// <summary>The opacity, out of 255, below which something counts as faint.</summary>
    const uint HalfSeen = 128;

    /// <summary>The maximum number of frames that something new may be late.</summary>
    const int LongestWait = 10;

    /// <summary>Milliseconds for painting missing images, in frames in which something is late.</summary>
    const double ForTheLate = 3;

    /// <summary>Whether the current visual is new: it wasn't completely shown in the last frame.</summary>
    bool _begins;

    /// <summary>The bounds of those parts of the current visual whose images aren't ready; null if there are none.</summary>
    SKRect? _missing;

    /// <summary>The number of frames since the current visual should have appeared.</summary>
    long _age;

    /// <summary>The bounds of each visual that is missing from this frame.</summary>
    readonly List<SKRect> _late = [];

    /// <summary>Whether anything is missing from this frame that would be clearly visible.</summary>
    bool _isAnyLate;

    /// <summary>
    /// Whether to leave something out of this frame instead of waiting for its new image. Players don't notice this while something only begins to fade
    /// in, or for a few frames if much else appears with it. What lies on top of something late is left out as well, even if its own image is ready.
    /// </summary>
    bool IsLate(Drawing drawing, in Matrix3x2 image, uint painted, uint alpha, in SKRect bounds)
    {
        if (!_begins && (alpha >= HalfSeen || _age >= LongestWait)) return false;
        var waits = LiesOnLate(bounds);
        if (alpha >= HalfSeen)
        {
            if (_age >= LongestWait) return false;
            // Something larger than half the screen would be missed at once.
            var isLarge = bounds.Width * bounds.Height > _sheet.Width * _sheet.Height / 2f;
            var isAnythingLate = waits || _age != 0 || _isAnyLate;
            if (!isAnythingLate && (isLarge || !_cache.IsBusy)) return false;
        }
        if (_cache.IsReady(drawing, image, painted, LikeInMotion, orLater: _isAnyLate || waits) && !waits) return false;
        _isAnyLate |= alpha >= HalfSeen;
        return true;
    }

    /// <summary>Returns how much the size of a temporary image may differ: most for faint things, least for those that have just appeared.</summary>
    float FarthestLike(uint alpha)
    {
        if (Still) return 1;
        if (alpha < HalfSeen) return LikeWhenFaint;
        return _thing.Motion == Motion.New ? LikeAtRest : LikeInMotion;
    }

    /// <summary>Hides the shadows of a drawing that is late. A shadow is the same drawing in another colour, added before.</summary>
    void HideShadows(Drawing drawing, in SKRect bounds)
    {
        for (var i = 0; i < _count; i++)
        {
            ref var stroke = ref _strokes[i];
            if (stroke.CachedImage?.Tinted is not { } shadow || !shadow.Equals(drawing) || !stroke.Bounds.IntersectsWith(bounds)) continue;
            stroke.Color &= White;
            stroke.Hash = HashOf(stroke);
        }
    }

    /// <summary>
    /// Whether this overlaps something late and is smaller, like an icon on a panel. Something
    /// of about the same size or larger, such as a curtain in front of it, needn't wait for it.
    /// </summary>
    bool LiesOnLate(in SKRect bounds)
    {
        if (!_begins || _age >= LongestWait) return false;
        foreach (var late in _late)
            if (late.IntersectsWith(bounds) && bounds.Width * bounds.Height < late.Width * late.Height * .9f) return true;
        return false;
    }

    void AddMissing(in SKRect bounds) => _missing = _missing is { } others ? SKRect.Union(others, bounds) : bounds;

    void RemoveStrokes(int first, ulong hash, SKRect missing)
    {
        _late.Add(missing);
        if (_count <= first) return;
        Array.Clear(_strokes, first, _count - first);
        _count = first;
        Hash = hash;
    }
}
