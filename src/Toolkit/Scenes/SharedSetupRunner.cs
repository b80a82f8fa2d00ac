using Shared.Utility;

namespace ZQ.Lumenfold;

/// <summary>The application's one-time set-up in two steps.</summary>
public interface ISharedSetup
{
    Task LaunchAsync(CancellationToken token);
    Task InitializeAsync(CancellationToken token, bool isSkipInputName);
}

/// <summary>
/// Runs each step of the set-up at most once and in order, whichever scene starts first. Who comes while a step runs
/// waits for that run, and gets its failure; after a failure the next caller tries again.
/// </summary>
public sealed class SharedSetupRunner<TBehavior> : LazySingleton<SharedSetupRunner<TBehavior>>, ISharedSetupRunner
    where TBehavior : class, ISharedSetup, new()
{
    readonly TBehavior _setup = new();
    Task? _initializing, _launching;

    public bool IsLaunched { get; private set; }
    public bool IsInitialized { get; private set; }

    public Task LaunchOnceAsync(CancellationToken token = default)
    {
        if (IsLaunched) return Task.CompletedTask;
        return _launching ?? Start(task => _launching = task, () => _launching, () => _setup.LaunchAsync(token), () => IsLaunched = true);
    }

    public async Task InitializeOnceAsync(CancellationToken token = default, bool isSkipInputName = false)
    {
        if (IsInitialized) return;
        if (!IsLaunched) await LaunchOnceAsync(token);
        if (IsInitialized) return;
        try
        {
            await (_initializing ?? Start(task => _initializing = task, () => _initializing,
                () => _setup.InitializeAsync(token, isSkipInputName), () => IsInitialized = true));
        }
        catch (OperationCanceledException)
        {
            throw new OperationCanceledException(token);
        }
    }

    public void ResetLaunch() => (_launching, IsLaunched) = (null, false);
    public void ResetInitialize() => (_initializing, IsInitialized) = (null, false);

    public void ResetAll()
    {
        ResetLaunch();
        ResetInitialize();
    }

    static Task Start(Action<Task?> keep, Func<Task?> kept, Func<Task> step, Action done)
    {
        var run = new TaskCompletionSource();
        keep(run.Task);
        _ = RunAsync();
        return run.Task;

        async Task RunAsync()
        {
            try
            {
                await step();
                // A reset meanwhile has made this run's end nobody's business but its callers'.
                if (kept() == run.Task) done();
                run.TrySetResult();
            }
            catch (Exception error)
            {
                if (kept() == run.Task) keep(null);
                if (error is OperationCanceledException) run.TrySetCanceled();
                else run.TrySetException(error);
            }
        }
    }
}
