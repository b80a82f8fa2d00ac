namespace ZQ.Lumenfold;

/// <summary>The application's set-up for whoever doesn't know which one it is. Registered in the locator by the start.</summary>
public interface ISharedSetupRunner
{
    bool IsInitialized { get; }
    /// <summary>Runs what hasn't run yet. Who comes while it runs waits for that run.</summary>
    Task InitializeOnceAsync(CancellationToken token = default, bool isSkipInputName = false);
    /// <summary>The next request runs the second step again.</summary>
    void ResetInitialize();
}
