using Shared.Utility;

namespace ZQ.Lumenfold;

/// <summary>The application's one-time set-up in two steps.</summary>
public interface ISharedSetup
{
    Task LaunchAsync(CancellationToken token);
    Task InitializeAsync(CancellationToken token, bool isSkipInputName);
}

/// <summary>Runs each step of the set-up at most once and in order, whichever scene starts first.</summary>
public sealed class SharedSetupRunner<TBehavior> : LazySingleton<SharedSetupRunner<TBehavior>>, ISharedSetupRunner
    where TBehavior : class, ISharedSetup, new()
{
    readonly TBehavior _setup = new();
    readonly OneTimeStep _launch = new(), _initialize = new();
    /// <summary>Of the scene that initialises for all.</summary>
    CancellationToken _initializing;

    public bool IsLaunched => _launch.IsDone;
    public bool IsInitialized => _initialize.IsDone;

    public Task LaunchOnceAsync(CancellationToken token = default) => _launch.RunAsync(() => _setup.LaunchAsync(token));

    public async Task InitializeOnceAsync(CancellationToken token = default, bool isSkipInputName = false)
    {
        if (IsInitialized) return;
        await LaunchOnceAsync(token);
        var run = _initialize.RunAsync(() => _setup.InitializeAsync(_initializing = token, isSkipInputName));
        var initializing = _initializing;
        try
        {
            await run;
        }
        catch (OperationCanceledException) when (initializing.IsCancellationRequested && !token.IsCancellationRequested)
        {
            // That scene was left, this one wasn't.
            await InitializeOnceAsync(token, isSkipInputName);
        }
        catch (OperationCanceledException)
        {
            throw new OperationCanceledException(token);
        }
    }

    public void ResetLaunch() => _launch.Reset();
    public void ResetInitialize() => _initialize.Reset();

    public void ResetAll()
    {
        ResetLaunch();
        ResetInitialize();
    }
}

/// <summary>Who comes while it runs waits for that run, and gets its failure; after a failure the next caller tries again.</summary>
sealed class OneTimeStep
{
    Task? _running;

    public bool IsDone { get; private set; }

    public Task RunAsync(Func<Task> step)
    {
        if (IsDone) return Task.CompletedTask;
        if (_running is { } running) return running;
        var run = new TaskCompletionSource();
        _running = run.Task;
        _ = FinishAsync(run, step);
        return run.Task;
    }

    public void Reset() => (_running, IsDone) = (null, false);

    async Task FinishAsync(TaskCompletionSource run, Func<Task> step)
    {
        try
        {
            await step();
            // A reset meanwhile has made this run's end nobody's business but its callers'.
            if (_running == run.Task) IsDone = true;
            run.TrySetResult();
        }
        catch (Exception error)
        {
            if (_running == run.Task) _running = null;
            if (error is OperationCanceledException) run.TrySetCanceled();
            else run.TrySetException(error);
        }
    }
}
