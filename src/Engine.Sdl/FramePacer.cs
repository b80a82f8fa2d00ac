using System.Diagnostics;

namespace Engine.Sdl;

/// <summary>
/// Sixty frames a second. Where showing a picture waits for the screen, that sets the pace; otherwise this does. Frames come a
/// little early or late though the screen shows them evenly, so small differences are carried over instead of handed to the game.
/// </summary>
public sealed class FramePacer(Func<double>? clock = null, Action<double>? sleep = null)
{
    public const double Frame = 1 / 60.0;
    const double Longest = .1, Tolerance = .004;

    readonly Func<double> _clock = clock ?? (static () => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency);
    readonly Action<double> _sleep = sleep ?? (static seconds => SDL.SDL3.SDL_DelayPrecise((ulong)(seconds * 1e9)));
    double _last = double.NaN, _carried;

    /// <summary>After a pause: the time that has passed does not count.</summary>
    public void Restart() => _last = double.NaN;

    /// <summary>Begins a frame and tells how much time it stands for: after a hitch nothing leaps.</summary>
    public float Next()
    {
        var now = _clock();
        var passed = double.IsNaN(_last) ? Frame : now - _last + _carried;
        _last = now;
        _carried = passed - Frame;
        if (Math.Abs(_carried) < Tolerance) return (float)Frame;
        _carried = 0;
        return (float)Math.Clamp(passed, 0, Longest);
    }

    /// <summary>Waits for the next frame if nothing else did.</summary>
    public void Wait()
    {
        var left = _last + Frame - _clock();
        // A screen with 60 to 75 pictures a second has just let us go; waiting again would miss its next one.
        if (left > Frame * .25) _sleep(left);
    }
}
