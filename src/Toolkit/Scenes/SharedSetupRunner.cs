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

    public bool IsLaunched => _launch.IsDone;
    public bool IsInitialized => _initialize.IsDone;

    public Task LaunchOnceAsync(CancellationToken token = default) => _launch.RunAsync(() => _setup.LaunchAsync(token), token);

    public async Task InitializeOnceAsync(CancellationToken token = default, bool isSkipInputName = false)
    {
        if (IsInitialized) return;
        await LaunchOnceAsync(token);
        try
        {
            await _initialize.RunAsync(() => _setup.InitializeAsync(token, isSkipInputName), token);
        }
        catch (OperationCanceledException end) when (end.CancellationToken.IsCancellationRequested && !token.IsCancellationRequested)
        {
            // The setup was cancelled because the scene that ran it was left. This caller still needs it, so run it again.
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

/// <summary>
/// A step that runs once. Calls during the run wait for it, and receive its exception if it fails; after a failure, the next call tries again.
/// </summary>
sealed class OneTimeStep
{
    Task? _running;

    public bool IsDone { get; private set; }

    /// <param name="token">The caller's token. If a run is cancelled, all waiting callers receive the token of the one that started it.</param>
    public Task RunAsync(Func<Task> step, CancellationToken token)
    {
        if (IsDone) return Task.CompletedTask;
        if (_running is { } running) return running;
        var run = new TaskCompletionSource();
        _running = run.Task;
        _ = FinishAsync(run, step, token);
        return run.Task;
    }

    public void Reset() => (_running, IsDone) = (null, false);

    async Task FinishAsync(TaskCompletionSource run, Func<Task> step, CancellationToken token)
    {
        try
        {
            await step();
            // If the step was reset meanwhile, the end of this run concerns only those who wait for it.
            if (_running == run.Task) IsDone = true;
            run.TrySetResult();
        }
        catch (Exception error)
        {
            if (_running == run.Task) _running = null;
            if (error is OperationCanceledException) run.TrySetCanceled(token);
            else run.TrySetException(error);
        }
    }
}
