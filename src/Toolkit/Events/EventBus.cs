namespace Shared.Utility;

/// <summary>
/// The hub of the game: whoever wants something publishes an action, and the stores and models that registered for its
/// type serve it, in the order of their registration. It ends with the scene, and all registrations with it; the next one begins with
/// the <see cref="Listeners"/>.
/// </summary>
public sealed class EventBus : Singleton<EventBus>
{
    /// <summary>What the log says of an action that nobody has registered for, with its name behind it.</summary>
    public const string UnservedLine = "nobody serves ";

    readonly Dictionary<Type, ActionChannel> _channels = [];

    /// <summary>Registers whoever serves actions on every bus. Outlives the bus.</summary>
    public static Action<EventBus>? Listeners { get; set; }

    /// <summary>Is told of every failure before the publisher gets it. Outlives the bus.</summary>
    public static IExceptionHandler? ExceptionHandler { get; set; }

    /// <summary>For registrations that ask for a converter without naming one. Outlives the bus.</summary>
    public static IExceptionConverter? DefaultExceptionConverter { get; set; }

    public EventBus() => Listeners?.Invoke(this);

    /// <summary>Serves an action. With ids of other registrations, only after those have run.</summary>
    /// <returns>The id of this registration; the same handler always has the same.</returns>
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
    /// Serves an action alone: nobody who did before hears it until this ends. Of several the last to come is heard, in whatever order they
    /// end.
    /// </summary>
    public IDisposable TakeOver<TAction>(Action<TAction> handler)
    {
        var turn = new ActionChannel<TAction>(Find<TAction>());
        turn.Add(handler, null, null, null);
        _channels[typeof(TAction)] = turn;
        return Disposable.Create(() => GiveBack(turn));
    }

    void GiveBack<TAction>(ActionChannel<TAction> turn)
    {
        turn.IsOver = true;
        var heard = Find<TAction>();
        while (heard is { IsOver: true }) heard = heard.Before;
        if (heard is null) _channels.Remove(typeof(TAction));
        else _channels[typeof(TAction)] = heard;
    }

    /// <summary>Runs all handlers before it returns; asynchronous ones are only started.</summary>
    public void Publish<TAction>(TAction action)
    {
        if (Find<TAction>() is not { HasHandlers: true } channel)
        {
            TellUnserved(typeof(TAction));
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
            TellUnserved(typeof(TAction));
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

    /// <summary>Mostly something that only another screen knows.</summary>
    static void TellUnserved(Type action) => Log.Once(LogKind.Warning, UnservedLine + action.Name);

    ActionChannel<TAction>? Find<TAction>() => _channels.GetValueOrDefault(typeof(TAction)) as ActionChannel<TAction>;

    ActionChannel<TAction> Channel<TAction>()
    {
        if (Find<TAction>() is { } channel) return channel;
        _channels[typeof(TAction)] = channel = new();
        return channel;
    }
}
