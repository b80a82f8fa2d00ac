namespace Shared.Audio;

/// <summary>Fades volumes in game time, one fade at a time.</summary>
sealed class VolumeFade
{
    IDisposable? _frames;

    /// <summary>The running fade, or null. It fires once at the end, also for those who subscribe later.</summary>
    public Observable<Unit>? Running { get; private set; }

    /// <param name="step">Receives the progress, from 0 to exactly 1.</param>
    public Observable<Unit> Start(float time, Action<float> step)
    {
        if (time <= 0)
        {
            step(1);
            return Observable.Return(Unit.Default);
        }
        var ended = new ReplaySubject<Unit>(1);
        Running = ended;
        var secondsLeft = time;
        step(0); // at once, or the sound would be heard at its old volume for a frame
        _frames = Observable.EveryUpdate().Subscribe(_ =>
        {
            secondsLeft -= Time.Delta;
            step(secondsLeft > 0 ? 1 - secondsLeft / time : 1);
            if (secondsLeft > 0) return;
            Cancel();
            ended.OnNext(Unit.Default);
            ended.OnCompleted();
        });
        return ended;
    }

    public void Cancel()
    {
        _frames?.Dispose();
        _frames = null;
        Running = null;
    }
}
