using Ostra.Stores;

namespace Ostra.OutGame.Header;

public sealed class HeaderRootView : SimpleRootView;

/// <summary>Runs the header: a scene of its own, which main scenes open beside them. It is unloaded when the main scene changes.</summary>
public sealed class HeaderSceneStarter : OstraSceneStarter<HeaderSceneContext>
{
    HeaderRootView _rootView = null!;

    protected override bool WatchesBackground => false;
    protected override HeaderSceneContext CreateDefaultContext() =>
        new(HeaderView.ShowAnimationKey, HeaderDisplayMode.Normal);

    protected override void OnLaunch()
    {
        OfficialSiteBannerStore.Instance.Initialize();
        _rootView.Setup();
        EventBus.Instance.Publish(new SetHeaderDisplayModeAction(Context.HeaderMode));
        EventBus.Instance.Publish(new PlayHeaderAnimationAction(Context.AnimationKey));
    }
}
