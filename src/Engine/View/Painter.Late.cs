using SkiaSharp;

namespace Engine;

/// <summary>A frame doesn't wait for all that is new: some of it comes a few frames later, when its images are ready.</summary>
sealed partial class Painter
{
    /// <summary>So many times larger or smaller than it should be an image may be for a moment, until the right one is ready.</summary>
    const float LikeAtRest = 1.5f, LikeInMotion = 2.3f, LikeWhenFaint = 16;

    /// <summary>Of an opacity of 255.</summary>
    const uint HalfSeen = 128;

    /// <summary>Frames that something new may come late.</summary>
    const int LongestWait = 10;

    /// <summary>Milliseconds of a frame in which something is late, for what is.</summary>
    const double ForTheLate = 3;

    /// <summary>What is handing in its strokes wasn't there in the last frame.</summary>
    bool _begins;

    /// <summary>Around what of it isn't there yet in this frame.</summary>
    SKRect? _missing;

    /// <summary>Frames since it began to be there.</summary>
    long _age;

    /// <summary>Around each thing that isn't there yet in this frame.</summary>
    readonly List<SKRect> _late = [];

    /// <summary>In this frame something that could be seen already isn't.</summary>
    bool _isAnyLate;

    /// <summary>
    /// Whether the frame doesn't wait for a new image: nobody misses yet what only begins to fade in, nor, for a few frames, what comes
    /// together with much else. What lies on something late comes no earlier, though it may be ready.
    /// </summary>
    bool IsLate(Drawing drawing, in Matrix3x2 image, uint painted, uint alpha, in SKRect bounds)
    {
        if (!_begins && (alpha >= HalfSeen || _age >= LongestWait)) return false;
        var waits = LiesOnLate(bounds);
        if (alpha >= HalfSeen)
        {
            if (_age >= LongestWait) return false;
            // What fills the screen would be missed at once.
            var isLarge = bounds.Width * bounds.Height > _sheet.Width * _sheet.Height / 2f;
            if (!waits && _age == 0 && !_isAnyLate && (isLarge || !_stamps.IsBusy)) return false;
        }
        if (_stamps.IsReady(drawing, image, painted, LikeInMotion, orLater: _isAnyLate || waits) && !waits) return false;
        _isAnyLate |= alpha >= HalfSeen;
        return true;
    }

    /// <summary>None falls before whoever casts it is there.</summary>
    void HideShadows(Drawing drawing, in SKRect bounds)
    {
        for (var i = 0; i < _count; i++)
        {
            ref var stroke = ref _strokes[i];
            if (stroke.Stamp?.Tinted is not { } shadow || !shadow.Equals(drawing) || !stroke.Bounds.IntersectsWith(bounds)) continue;
            stroke.Color &= White;
            stroke.Mark = MarkOf(stroke);
        }
    }

    /// <summary>Icons and words on a panel do; a curtain in front of it doesn't.</summary>
    bool LiesOnLate(in SKRect bounds)
    {
        if (!_begins || _age >= LongestWait) return false;
        foreach (var late in _late)
            if (late.IntersectsWith(bounds) && bounds.Width * bounds.Height < late.Width * late.Height * .9f) return true;
        return false;
    }

    void Miss(in SKRect bounds) => _missing = _missing is { } others ? SKRect.Union(others, bounds) : bounds;

    void Withdraw(int first, ulong sum, SKRect missing)
    {
        _late.Add(missing);
        if (_count <= first) return;
        Array.Clear(_strokes, first, _count - first);
        (_count, Sum) = (first, sum);
    }
}
