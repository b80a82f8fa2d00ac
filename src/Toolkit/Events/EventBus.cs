namespace Shared.Utility;

/// <summary>
/// The game's event bus. Views and others publish actions, and the stores and models that have registered for an action's type handle it, in the order
/// of their registration. Most main scenes discard the bus with all registrations when they close, and <see cref="Listeners"/> registers the first
/// handlers of the next one. Scenes that are shown over or beside another one don't affect the bus.
/// </summary>
public sealed class EventBus : Singleton<EventBus>
{
    /// <summary>What the log says about an action without a handler, followed by the action's name.</summary>
    public const string UnhandledMessage = "no handler for ";

    readonly Dictionary<Type, ActionChannel> _channels = [];

    /// <summary>Registers the handlers that every bus needs. Outlives the bus.</summary>
    public static Action<EventBus>? Listeners { get; set; }

    /// <summary>Is notified of every exception before the publisher receives it. Outlives the bus.</summary>
    public static IExceptionHandler? ExceptionHandler { get; set; }

    /// <summary>Used by registrations that pass null as their converter. Outlives the bus.</summary>
    public static IExceptionConverter? DefaultExceptionConverter { get; set; }

    public EventBus() => Listeners?.Invoke(this);

    /// <summary>Registers a handler. If ids of other registrations are given, it runs only after those.</summary>
    /// <returns>The id of this registration. The same handler always has the same id.</returns>
    public int Register<TAction>(Action<TAction> handler, int[]? waitForIds = null) =>
        Channel<TAction>().Add(handler, null, null, waitForIds);

    public int Register<TAction>(Action<TAction> handler, IExceptionConverter? converter, int[]? waitForIds = null) =>
        Channel<TAction>().Add(handler, null, converter ?? DefaultExceptionConverter, waitForIds);

    public int RegisterAsync<TAction>(Func<TAction, CancellationToken, Task> handler, int[]? waitForIds = null) =>
        Channel<TAction>().Add(null, handler, null, waitForIds);

    public int RegisterAsync<TAction>(Func<TAction, CancellationToken, Task> handler, IExceptionConverter? converter,
        int[]? waitForIds = null) =>
        Channel<TAction>().Add(null, handler, converter ?? DefaultExceptionConverter, waitForIds);

    public void Unregister<TAction>(int id) => Find<TAction>()?.Remove(id);

    /// <summary>
    /// Handles an action exclusively: all earlier handlers are suspended until the result is disposed.
    /// If there are several such handlers, the latest is active, in whatever order they end.
    /// </summary>
    public IDisposable TakeOver<TAction>(Action<TAction> handler)
    {
        var exclusive = new ActionChannel<TAction>(Find<TAction>());
        exclusive.Add(handler, null, null, null);
        _channels[typeof(TAction)] = exclusive;
        return Disposable.Create(() => EndTakeOver(exclusive));
    }

    void EndTakeOver<TAction>(ActionChannel<TAction> exclusive)
    {
        exclusive.IsOver = true;
        var active = Find<TAction>();
        while (active is { IsOver: true }) active = active.Suspended;
        if (active is null) _channels.Remove(typeof(TAction));
        else _channels[typeof(TAction)] = active;
    }

    /// <summary>Runs all handlers before it returns; asynchronous ones are only started.</summary>
    public void Publish<TAction>(TAction action)
    {
        if (Find<TAction>() is not { HasHandlers: true } channel)
        {
            LogUnhandled(typeof(TAction));
            return;
        }
        try
        {
            channel.Publish(action);
        }
        catch (Exception exception)
        {
            ExceptionHandler?.Handle(exception);
            throw;
        }
    }

    /// <summary>Runs the handlers one after another, each to its end.</summary>
    public async Task PublishAsync<TAction>(TAction action, CancellationToken cancellationToken = default)
    {
        if (Find<TAction>() is not { HasHandlers: true } channel)
        {
            LogUnhandled(typeof(TAction));
            return;
        }
        try
        {
            await channel.PublishAsync(action, cancellationToken);
        }
        catch (Exception exception)
        {
            ExceptionHandler?.Handle(exception);
            throw;
        }
    }

    /// <summary>Usually, the action is one that only another screen handles.</summary>
    static void LogUnhandled(Type action) => Log.Once(LogKind.Warning, UnhandledMessage + action.Name);

    ActionChannel<TAction>? Find<TAction>() => _channels.GetValueOrDefault(typeof(TAction)) as ActionChannel<TAction>;

    ActionChannel<TAction> Channel<TAction>()
    {
        if (Find<TAction>() is { } channel) return channel;
        _channels[typeof(TAction)] = channel = new();
        return channel;
    }
}
