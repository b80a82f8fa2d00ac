using System.Diagnostics;

namespace Engine;

/// <summary>
/// Keeps the game at about sixty frames a second. If showing a frame waits for the screen (vsync), that sets the
/// pace, otherwise <see cref="Wait"/> does. Frames start a little early or late even when the screen shows
/// them evenly, so <see cref="Next"/> returns even steps and makes up for small differences little by little.
/// </summary>
/// <param name="sleep">Waits for some seconds. It may be up to a millisecond off: errors don't add up.</param>
/// <param name="clock">Returns the seconds since any fixed moment.</param>
public sealed class FramePacer(Action<double> sleep, Func<double>? clock = null)
{
    public const double FrameSeconds = 1 / 60.0;
    const double LongestStepSeconds = .1, ToleranceSeconds = .005;

    readonly Func<double> _clock = clock ?? (static () => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency);
    double _lastStart = double.NaN, _dueTime, _owedSeconds, _averageLength = FrameSeconds;
    bool _hasWaited;

    /// <summary>
    /// The seconds that a frame should last. A screen shows all frames equally long only if this is a multiple of its own period, so
    /// a screen with 75 Hz needs another length than one with 60. If frames last a little longer or shorter, steps adapt to their average.
    /// </summary>
    public double Length { get; set => field = _averageLength = value; } = FrameSeconds;

    /// <summary>Ignores the time since the last frame. Called after a pause.</summary>
    public void Restart() => (_lastStart, _owedSeconds) = (double.NaN, 0);

    /// <summary>Starts a frame and returns how many seconds it stands for: at most 0.1, so that nothing jumps after a hitch.</summary>
    public float Next()
    {
        var now = _clock();
        var passed = double.IsNaN(_lastStart) ? _averageLength : now - _lastStart;
        _lastStart = now;
        if (Math.Abs(passed - Length) < ToleranceSeconds) _averageLength += (passed - _averageLength) * .05;
        _owedSeconds += passed;
        var off = _owedSeconds - _averageLength;
        if (Math.Abs(off) < ToleranceSeconds)
        {
            _owedSeconds = off * .9;
            return (float)(_averageLength + off * .1);
        }
        var step = Math.Clamp(_owedSeconds, 0, LongestStepSeconds);
        _owedSeconds = 0;
        return (float)step;
    }

    /// <summary>Waits until the next frame is due, unless showing the last one has already waited.</summary>
    public void Wait()
    {
        // Hardly any time is left if the frame took long, or if showing it has waited for the screen. Start the next one at once then.
        if (!_hasWaited) WaitUntilDue(Length * .25);
        _hasWaited = false;
    }

    /// <summary>
    /// Waits until a finished frame is due to be shown. For fast screens that show each frame several times, if the renderer can't wait that
    /// long: frames take different times to paint, so they are only seen equally long if they are shown, not started, at an even pace.
    /// </summary>
    public void WaitToShow()
    {
        WaitUntilDue(0);
        _hasWaited = true;
    }

    void WaitUntilDue(double shortestWait)
    {
        var now = _clock();
        // Late frames are not made up for: the next ones follow at the usual distance.
        _dueTime = Math.Clamp(_dueTime + Length, now - Length * .25, now + Length);
        if (_dueTime - now > shortestWait) sleep(_dueTime - now);
    }
}
