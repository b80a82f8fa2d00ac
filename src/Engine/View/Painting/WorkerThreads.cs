namespace Engine;

/// <summary>Threads that process numbered pieces of work together with the calling thread, without allocating memory.</summary>
sealed class WorkerThreads
{
    readonly SemaphoreSlim _workAvailable = new(0);
    readonly int _helpers;
    Action<int> _work = static _ => { };
    Exception? _error;
    int _nextNumber, _count, _unfinished, _busyHelpers;

    public WorkerThreads(int size)
    {
        Count = Math.Max(1, size);
        _helpers = Count - 1;
        for (var i = 0; i < _helpers; i++)
            new Thread(Help) { IsBackground = true, Name = $"painter {i + 2}" }.Start();
    }

    public int Count { get; }

    /// <summary>Calls the action for each number below the count, and returns when all calls have ended.</summary>
    public void Run(Action<int> work, int count)
    {
        _work = work;
        _count = count;
        _nextNumber = 0;
        _error = null;
        Volatile.Write(ref _unfinished, count);
        var helpers = Math.Min(_helpers, count - 1);
        Volatile.Write(ref _busyHelpers, helpers);
        if (helpers > 0) _workAvailable.Release(helpers);
        Work();
        // Spinning is enough: the other threads have at most one piece of work left each.
        var spin = new SpinWait();
        while (Volatile.Read(ref _unfinished) > 0 || Volatile.Read(ref _busyHelpers) > 0) spin.SpinOnce(-1);
        if (_error is { } error) throw new InvalidOperationException("painting failed", error);
    }

    void Help()
    {
        while (true)
        {
            _workAvailable.Wait();
            Work();
            Interlocked.Decrement(ref _busyHelpers);
        }
    }

    void Work()
    {
        for (int i; (i = Interlocked.Increment(ref _nextNumber) - 1) < _count;)
        {
            try
            {
                _work(i);
            }
            catch (Exception error)
            {
                _error = error;
            }
            Interlocked.Decrement(ref _unfinished);
        }
    }
}
