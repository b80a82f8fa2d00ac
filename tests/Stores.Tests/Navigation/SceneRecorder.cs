using ZQ.Lumenfold;

namespace Ostra.Tests;

/// <summary>Records the scenes that are opened, with their contexts.</summary>
public sealed class SceneRecorder(List<string> opened) : ISceneConnectProvider
{
    public ISceneConnect ProvideSceneConnect<T>(string sceneName, SceneConnectMode mode, T context, Task waitTask) where T : class, ISceneContext =>
        new RecordedScene(sceneName, () => opened.Add($"{mode} {sceneName} {context}"));

    public IPreparableSceneConnect ProvidePreparableSceneConnect<T>(string sceneName, SceneConnectMode mode, T context, Task waitTask)
        where T : class, ISceneContext => throw new NotSupportedException();

    sealed record RecordedScene(string SceneName, Action Open) : ISceneConnect
    {
        public Task ConnectAsync(CancellationToken token = default)
        {
            Open();
            return Task.CompletedTask;
        }
    }
}
