namespace ZQ.Lumenfold;

/// <summary>The application's setup, for code that doesn't know the application. It is registered in the locator when the game starts.</summary>
public interface ISharedSetupRunner
{
    bool IsInitialized { get; }
    /// <summary>Runs the steps that haven't run yet. Calls during a run wait for that run.</summary>
    Task InitializeOnceAsync(CancellationToken token = default, bool isSkipInputName = false);
    /// <summary>Makes the next call initialize the game again, without launching it again.</summary>
    void ResetInitialize();
}
