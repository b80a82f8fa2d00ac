using SkiaSharp;

namespace Engine;

/// <summary>Lets some new things appear a few frames late, when their images are ready, instead of holding up the frame.</summary>
sealed partial class Painter
{
    /// <summary>
    /// How many times too large or too small a placeholder may be: another image of the same drawing, which is shown until the right one is ready.
    /// </summary>
    const float MaxPlaceholderScaleAtRest = 1.5f, MaxPlaceholderScaleInMotion = 2.3f, MaxPlaceholderScaleWhenFaint = 16;

    /// <summary>The opacity, out of 255, below which something counts as faint.</summary>
    const uint FaintAlpha = 128;

    /// <summary>The maximum number of frames that something new may be late.</summary>
    const int MaxLateFrames = 10;

    /// <summary>The time for painting missing images, in frames in which something is late.</summary>
    const double MillisecondsForLateImages = 3;

    /// <summary>The bounds of each visual that is missing from this frame.</summary>
    readonly List<SKRect> _lateBounds = [];

    /// <summary>Whether anything is missing from this frame that would be clearly visible.</summary>
    bool _isAnyLate;

    /// <summary>Finds out since when a visual should have been visible.</summary>
    void TrackVisibility(Visual visual)
    {
        if (visual.LastVisibleFrame < Time.Frame - 1) visual.VisibleSinceFrame = Time.Frame;
        visual.LastVisibleFrame = Time.Frame;
        if (IsSinglePicture || _cache.IsPreparing) return;
        _visual.IsNew = visual.LastDrawnFrame < Time.Frame - 1;
        _visual.Age = Time.Frame - visual.VisibleSinceFrame;
    }

    /// <summary>
    /// Whether to leave something out of this frame instead of waiting for its new image. Players don't notice this while something only begins to fade
    /// in, or for a few frames if much else appears with it. What lies on top of something late is left out as well, even if its own image is ready.
    /// </summary>
    bool IsLate(Drawing drawing, in Matrix3x2 imageMatrix, uint imageTint, uint alpha, in SKRect bounds)
    {
        var isFaint = alpha < FaintAlpha;
        var isOverdue = _visual.Age >= MaxLateFrames;
        var canBeLate = isFaint ? _visual.IsNew || !isOverdue : _visual.IsNew && !isOverdue;
        if (!canBeLate) return false;
        var liesOnLate = LiesOnLate(bounds);
        if (!isFaint)
        {
            // Something larger than half the screen would be missed at once.
            var isLarge = bounds.Width * bounds.Height > _target.Width * _target.Height / 2f;
            var isAnythingLate = liesOnLate || _visual.Age != 0 || _isAnyLate;
            if (!isAnythingLate && (isLarge || !_cache.IsBusy)) return false;
        }
        var isReady = _cache.IsReady(drawing, imageMatrix, imageTint, MaxPlaceholderScaleInMotion, waitsForSmall: _isAnyLate || liesOnLate);
        if (isReady && !liesOnLate) return false;
        _isAnyLate |= !isFaint;
        return true;
    }

    /// <summary>Returns how much the size of a placeholder may differ: most for faint things, least for those that have just appeared.</summary>
    float MaxPlaceholderScaleFor(uint alpha)
    {
        if (IsSinglePicture) return 1;
        if (alpha < FaintAlpha) return MaxPlaceholderScaleWhenFaint;
        return _visual.Motion == Motion.New ? MaxPlaceholderScaleAtRest : MaxPlaceholderScaleInMotion;
    }

    /// <summary>Hides the shadows of a drawing that is late. A shadow is the same drawing in another colour, added before.</summary>
    void HideShadows(Drawing drawing, in SKRect bounds)
    {
        for (var i = 0; i < _commands.Count; i++)
        {
            ref readonly var command = ref _commands[i];
            var isShadow = command.CachedImage?.TintedDrawing is { } tinted && tinted.Equals(drawing);
            if (isShadow && command.Bounds.IntersectsWith(bounds)) _commands.Hide(i);
        }
    }

    /// <summary>
    /// Whether this overlaps something late and is smaller, like an icon on a panel. Something
    /// of about the same size or larger, such as a curtain in front of it, needn't wait for it.
    /// </summary>
    bool LiesOnLate(in SKRect bounds)
    {
        if (!_visual.IsNew || _visual.Age >= MaxLateFrames) return false;
        foreach (var late in _lateBounds)
            if (late.IntersectsWith(bounds) && bounds.Width * bounds.Height < late.Width * late.Height * .9f) return true;
        return false;
    }

    void AddMissing(in SKRect bounds) =>
        _visual.MissingBounds = _visual.MissingBounds is { } others ? SKRect.Union(others, bounds) : bounds;
}
