namespace Ostra.Stores;

/// <summary>An event of a store. Only the current subscribers receive a value, and only this assembly can publish one.</summary>
public sealed class Signal<T> : Observable<T>
{
    readonly Subject<T> _listeners = new();

    protected override IDisposable SubscribeCore(Observer<T> observer) =>
        _listeners.Subscribe(observer.OnNext, observer.OnErrorResume, observer.OnCompleted);

    internal void Publish(T value) => _listeners.OnNext(value);
}

static class Signals
{
    /// <summary>Publishes a signal that carries no value.</summary>
    public static void Publish(this Signal<Unit> signal) => signal.Publish(Unit.Default);
}
