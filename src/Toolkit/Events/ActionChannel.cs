using System.Runtime.CompilerServices;

namespace Shared.Utility;

abstract class ActionChannel;

/// <summary>
/// The handlers of one type of action. The lists are replaced, never changed, so that handlers can be
/// registered and removed during a publish. That publish continues with the handlers that it began with.
/// </summary>
/// <param name="suspended">The channel that becomes active again when this one is over.</param>
sealed class ActionChannel<TAction>(ActionChannel<TAction>? suspended = null) : ActionChannel
{
    sealed record Entry(
        int Id, Action<TAction>? Handler, Func<TAction, CancellationToken, Task>? AsyncHandler, IExceptionConverter? Converter,
        int[] WaitForIds);

    Entry[] _free = [], _dependent = [];

    public ActionChannel<TAction>? Suspended => suspended;
    public bool IsOver { get; set; }
    public bool HasHandlers => _free.Length + _dependent.Length > 0;

    public int Add(
        Action<TAction>? handler, Func<TAction, CancellationToken, Task>? asyncHandler, IExceptionConverter? converter, int[]? waitForIds)
    {
        if ((IdIn(_dependent) ?? IdIn(_free)) is { } known) return known;

        var added = new Entry(IdOf((Delegate?)handler ?? asyncHandler!), handler, asyncHandler, converter, waitForIds ?? []);
        if (added.WaitForIds.Length > 0) _dependent = [.. _dependent, added];
        else _free = [.. _free, added];
        return added.Id;

        int? IdIn(Entry[] entries)
        {
            foreach (var entry in entries)
                if (Equals(entry.Handler, handler) && Equals(entry.AsyncHandler, asyncHandler)) return entry.Id;
            return null;
        }
    }

    public void Remove(int id)
    {
        _dependent = Without(_dependent, id);
        _free = Without(_free, id);
    }

    static Entry[] Without(Entry[] entries, int id)
    {
        var index = Array.FindIndex(entries, entry => entry.Id == id);
        return index < 0 ? entries : [.. entries[..index], .. entries[(index + 1)..]];
    }

    // A delegate's own hash code ignores its method, so two handlers of one store would share an id.
    static int IdOf(Delegate handler) => HashCode.Combine(handler.Method, RuntimeHelpers.GetHashCode(handler.Target));

    public void Publish(TAction action)
    {
        var free = _free;
        var dependent = _dependent;
        foreach (var entry in free) Invoke(entry, action);
        if (dependent.Length == 0) return;
        foreach (var entry in InOrder(free, dependent)) Invoke(entry, action);
    }

    public async Task PublishAsync(TAction action, CancellationToken cancellationToken)
    {
        var free = _free;
        var dependent = _dependent;
        foreach (var entry in free) await InvokeAsync(entry, action, cancellationToken);
        if (dependent.Length == 0) return;
        foreach (var entry in InOrder(free, dependent)) await InvokeAsync(entry, action, cancellationToken);
    }

    /// <summary>Returns each dependent handler once all those that it waits for have run. It is left out if one of them never runs.</summary>
    static IEnumerable<Entry> InOrder(Entry[] free, Entry[] dependent)
    {
        var executedIds = free.Select(entry => entry.Id).ToHashSet();
        var left = dependent.ToList();
        for (var hasRun = true; hasRun;)
        {
            hasRun = false;
            for (var i = 0; i < left.Count;)
            {
                var entry = left[i];
                if (!Array.TrueForAll(entry.WaitForIds, executedIds.Contains))
                {
                    i++;
                    continue;
                }
                left.RemoveAt(i);
                yield return entry;
                executedIds.Add(entry.Id);
                hasRun = true;
            }
        }
    }

    static void Invoke(Entry entry, TAction action)
    {
        try
        {
            if (entry.Handler is { } handler) handler(action);
            else Watch(entry.AsyncHandler!(action, CancellationToken.None), entry.Converter);
        }
        catch (Exception exception) when (entry.Converter is not null)
        {
            throw entry.Converter.Convert(exception);
        }
    }

    static async Task InvokeAsync(Entry entry, TAction action, CancellationToken cancellationToken)
    {
        try
        {
            if (entry.Handler is { } handler) handler(action);
            else await entry.AsyncHandler!(action, cancellationToken);
        }
        catch (Exception exception) when (entry.Converter is not null)
        {
            throw entry.Converter.Convert(exception);
        }
    }

    /// <summary>Reports the failure of an asynchronous handler that was started by a synchronous publish, as no caller awaits it.</summary>
    static async void Watch(Task task, IExceptionConverter? converter)
    {
        if (task.IsCompletedSuccessfully) return;
        try
        {
            await task;
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception exception)
        {
            EventBus.ExceptionHandler?.Handle(converter?.Convert(exception) ?? exception);
        }
    }
}
