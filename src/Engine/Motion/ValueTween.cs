/*
 * Runs a tween over a single value. Tween.Step calls Begin once the delay is over, then Advance
 * with the time to add. Apply turns the elapsed part of the round into an eased value and hands it
 * to the step callback.
 */
using SkiaSharp;

namespace Engine;

/// <summary>Interpolates between two values.</summary>
sealed class ValueTween<T>(Func<T> start, Func<T, T> end, float seconds, Action<T> step, Action? endedEarly = null) : Tween
{
    T _from = default!, _to = default!;
    float _time;
    bool _hasRange, _backwards;

    internal override void Rewind(bool backwards)
    {
        base.Rewind(backwards);
        _backwards = backwards;
        _time = 0;
    }

    private protected override void Begin()
    {
        // In later rounds of a sequence, start from the same value as in the first.
        if (!_hasRange)
        {
            _from = start();
            _to = end(_from);
        }
        _hasRange = true;
    }

    private protected override float Advance(float time, ref float speed)
    {
        _time += time;
        if (_time < seconds - Time.Tolerance)
        {
            Apply(_time / seconds);
            return -1;
        }
        // With seconds = 1, a step from .9 by .25 leaves .15 for the next round or sequence step.
        // Ending within the tolerance could give a negative number, which the caller would take
        // for a round still running.
        var left = MathF.Max(0, _time - seconds);
        _time = seconds;
        Apply(1);
        return left;
    }

    private protected override void FinishRound() => Apply(1);
    private protected override void StartRound() => _time = 0;
    private protected override void OnEndedEarly() => endedEarly?.Invoke();

    void Apply(float part)
    {
        // Two reversals cancel out. Mirroring before easing makes a backward round retrace the
        // forward values: .25 is eased as .75.
        if (_backwards != (BackAndForth && Round % 2 == 1)) part = 1 - part;
        // A failing callback is logged, and the tween goes on.
        try
        {
            step(Interpolate(Easing.At(part)));
        }
        catch (Exception error)
        {
            Log.Exception(error, Owner);
        }
    }

    /// <summary>Returns the exact end values at 0 and 1. The JIT compiler removes the type checks.</summary>
    T Interpolate(float t)
    {
        if (t == 0) return _from;
        if (t == 1) return _to;
        // Integers are subtracted as doubles, since b - a could overflow in their own type.
        return (_from, _to) switch
        {
            (float a, float b) => Of(a + (b - a) * t),
            (int a, int b) => Of((int)Math.Round(a + ((double)b - a) * t)),
            (long a, long b) => Of((long)Math.Round(a + ((double)b - a) * t)),
            (double a, double b) => Of(a + (b - a) * t),
            (Vector2 a, Vector2 b) => Of(a + (b - a) * t),
            (Vector3 a, Vector3 b) => Of(a + (b - a) * t),
            (SKColorF a, SKColorF b) => Of(Color.Lerp(a, b, t)),
            _ => throw new NotSupportedException($"{typeof(T)} cannot be mixed"),
        };

        static T Of<TValue>(TValue value) => (T)(object)value!;
    }
}
