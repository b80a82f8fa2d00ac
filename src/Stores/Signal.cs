namespace Ostra.Stores;

/// <summary>What a store tells to whoever listens at that moment. Only stores speak.</summary>
public sealed class Signal<T> : Observable<T>
{
    readonly Subject<T> _listeners = new();

    protected override IDisposable SubscribeCore(Observer<T> observer) =>
        _listeners.Subscribe(observer.OnNext, observer.OnErrorResume, observer.OnCompleted);

    internal void Publish(T value) => _listeners.OnNext(value);
}

static class Signals
{
    /// <summary>For signals that say nothing but "now".</summary>
    public static void Publish(this Signal<Unit> signal) => signal.Publish(Unit.Default);
}
