using Ostra.Stores;

namespace Ostra.OutGame.ResourceDownload;

/// <summary>The place to wait in while new assets come.</summary>
public sealed class ResourceDownloadSceneStarter : OstraSceneStarter<ResourceDownloadSceneContext>
{
    ResourceDownloadRootView _rootView = null!;

    protected override bool ClearsBus => true;
    protected override ResourceDownloadSceneContext CreateDefaultContext() => new(null, SceneNames.OutGameMap);

    protected override void OnLaunch()
    {
        RemoteBundleDownloadStore.Instance.Setup(PauseStream);
        // Does nothing when the title has begun already.
        if (Context.Request is { } request) EventBus.Instance.Publish(new StartRemoteBundleDownloadAction(request));
        _rootView.Setup();
        _rootView.SetNextScene(Context);
    }
}
