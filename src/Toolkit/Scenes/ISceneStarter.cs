namespace ZQ.Lumenfold;

/// <summary>What one scene passes to the next.</summary>
public interface ISceneContext
{
    /// <summary>The main scene that the player comes from. It stays open if the new one is shown above it.</summary>
    string SourceSceneName { get; }
}

public interface IContextReceiver<TContext>
{
    TContext? Context { get; }
    void ReceiveContext(TContext? context);
}

public interface ISceneLifecycle
{
    Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token);
    Task PrepareLunchSceneAsync(CancellationToken token);
    Task LunchSceneAsync(CancellationToken token);
}

public interface ISceneStarter<TContext> : IContextReceiver<TContext>, ISceneLifecycle
{
    string OnSceneName { get; }
}
