namespace ZQ.Lumenfold;

/// <summary>The application's setup, for code that doesn't know the application. It is registered in the locator when the game starts.</summary>
public interface ISharedSetupRunner
{
    bool IsInitialized { get; }
    /// <summary>Runs the steps that haven't run yet. Calls during a run wait for that run.</summary>
    Task InitializeOnceAsync(CancellationToken token = default, bool isSkipInputName = false);
    /// <summary>
    /// Resets only the second step of the setup: the next <see cref="InitializeOnceAsync"/> runs
    /// <see cref="ISharedSetup.InitializeAsync"/> again, but not <see cref="ISharedSetup.LaunchAsync"/>.
    /// </summary>
    void ResetInitialize();
}
