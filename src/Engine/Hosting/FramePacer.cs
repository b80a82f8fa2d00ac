using System.Diagnostics;

namespace Engine;

/// <summary>
/// Sixty frames a second. Where showing a picture waits for the screen, that sets the pace; otherwise this does. Frames come a
/// little early or late though the screen shows them evenly, so the game gets even steps, and small differences little by little.
/// </summary>
/// <param name="sleep">Waits for some seconds, as exactly as the system can.</param>
/// <param name="clock">Seconds since some moment.</param>
public sealed class FramePacer(Action<double> sleep, Func<double>? clock = null)
{
    public const double Frame = 1 / 60.0;
    const double Longest = .1, Tolerance = .005;

    readonly Func<double> _clock = clock ?? (static () => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency);
    double _last = double.NaN, _due, _owed;

    /// <summary>After a pause: the time that has passed does not count.</summary>
    public void Restart() => (_last, _owed) = (double.NaN, 0);

    /// <summary>Begins a frame and tells how much time it stands for: after a hitch nothing leaps.</summary>
    public float Next()
    {
        var now = _clock();
        _owed += double.IsNaN(_last) ? Frame : now - _last;
        _last = now;
        var off = _owed - Frame;
        if (Math.Abs(off) < Tolerance)
        {
            _owed = off * .9;
            return (float)(Frame + off * .1);
        }
        var step = Math.Clamp(_owed, 0, Longest);
        _owed = 0;
        return (float)step;
    }

    /// <summary>Waits for the next frame if nothing else did.</summary>
    public void Wait()
    {
        var now = _clock();
        // Late frames are not made up for: the next ones follow at the usual distance.
        _due = Math.Clamp(_due + Frame, now - Frame * .25, now + Frame);
        // A screen that has just let us go wants its next picture at once.
        if (_due - now > Frame * .25) sleep(_due - now);
    }
}
