namespace Shared.Utility;

/// <summary>Runs an action once after a delay. Starting it again restarts the delay.</summary>
public sealed class OneShotTimer
{
    IDisposable? _waiting;

    public bool IsRunning => _waiting is not null;

    public void Start(float delay, Action? onElapsed)
    {
        Stop();
        IDisposable? mine = null;
        mine = _waiting = Observable.Timer(TimeSpan.FromSeconds(delay)).Subscribe(_ =>
        {
            onElapsed?.Invoke();
            // The action may have started the timer again.
            if (_waiting == mine) Stop();
        });
    }

    public void Stop()
    {
        _waiting?.Dispose();
        _waiting = null;
    }
}

/// <summary>Runs an action again and again until it is stopped.</summary>
public sealed class IntervalTimer
{
    IDisposable? _running;

    public bool IsRunning => _running is not null;

    public void Start(float period, Action? onTick, Action? onCompleted = null)
    {
        Stop();
        _running = Observable.Interval(TimeSpan.FromSeconds(period)).Subscribe(_ => onTick?.Invoke(), _ => onCompleted?.Invoke());
    }

    public void Stop()
    {
        _running?.Dispose();
        _running = null;
    }
}
