namespace Ostra.UI;

/// <summary>Scrolls a line that is too long for its box: it moves through, rests, and starts over.</summary>
[Needs(typeof(ClipBox))]
public sealed class SlidingText : Component
{
    /// <summary>Units a second, and seconds of rest at each end.</summary>
    float _slideSpeed = 50, _slideInterval = 1;
    Text _text = null!;
    Tween? _slide;

    public void Show(string value)
    {
        _slide?.Kill();
        _text.Value = TextFormat.ToNonBreakingSpaces(value);
        _text.Box.Anchored = default;
        var overflow = _text.Box.Width - Box.Width;
        if (overflow <= 0) return;
        var seconds = overflow / _slideSpeed;
        var total = seconds + 2 * _slideInterval;
        _slide = Tween.Value(0f, total, total, SlideTo).Loop().Of(Node);

        void SlideTo(float time) => _text.Box.Anchored = new(-Math.Clamp(time - _slideInterval, 0, seconds) * _slideSpeed, 0);
    }
}
