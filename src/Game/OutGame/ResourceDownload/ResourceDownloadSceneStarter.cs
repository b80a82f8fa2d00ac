using Ostra.Stores;

namespace Ostra.OutGame.ResourceDownload;

/// <summary>The screen that is shown while new assets are downloaded.</summary>
public sealed class ResourceDownloadSceneStarter : OstraSceneStarter<ResourceDownloadSceneContext>
{
    ResourceDownloadRootView _rootView = null!;

    protected override bool ClearsBus => true;
    protected override ResourceDownloadSceneContext CreateDefaultContext() => new(null, SceneNames.OutGameMap);

    protected override void OnLaunch()
    {
        RemoteBundleDownloadStore.Instance.Setup(PauseStream);
        // Does nothing if the download has already been started by the title.
        if (Context.Request is { } request) EventBus.Instance.Publish(new StartRemoteBundleDownloadAction(request));
        _rootView.Setup();
        _rootView.SetNextScene(Context);
    }
}
