namespace Engine;

/// <summary>Threads that process numbered pieces of work together with the calling thread, without allocating memory.</summary>
sealed class WorkerThreads
{
    readonly SemaphoreSlim _wanted = new(0);
    readonly int _helpers;
    Action<int> _work = static _ => { };
    Exception? _error;
    int _next, _count, _left, _busy;

    public WorkerThreads(int size)
    {
        Size = Math.Max(1, size);
        _helpers = Size - 1;
        for (var i = 0; i < _helpers; i++)
            new Thread(Help) { IsBackground = true, Name = $"painter {i + 2}" }.Start();
    }

    public int Size { get; }

    /// <summary>Calls the action for each number below the count, and returns when all calls have ended.</summary>
    public void Run(Action<int> work, int count)
    {
        _work = work;
        _count = count;
        _next = 0;
        _error = null;
        Volatile.Write(ref _left, count);
        var helpers = Math.Min(_helpers, count - 1);
        Volatile.Write(ref _busy, helpers);
        if (helpers > 0) _wanted.Release(helpers);
        Work();
        // Spinning is enough: the other threads have at most one piece of work left each.
        var spin = new SpinWait();
        while (Volatile.Read(ref _left) > 0 || Volatile.Read(ref _busy) > 0) spin.SpinOnce(-1);
        if (_error is { } error) throw new InvalidOperationException("painting failed", error);
    }

    void Help()
    {
        while (true)
        {
            _wanted.Wait();
            Work();
            Interlocked.Decrement(ref _busy);
        }
    }

    void Work()
    {
        for (int i; (i = Interlocked.Increment(ref _next) - 1) < _count;)
        {
            try
            {
                _work(i);
            }
            catch (Exception error)
            {
                _error = error;
            }
            Interlocked.Decrement(ref _left);
        }
    }
}
