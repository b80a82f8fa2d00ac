using Ostra.Stores;

namespace Ostra.OutGame.Footer;

public sealed class FooterRootView : SimpleRootView;

/// <summary>Runs the footer: a scene of its own, which main scenes open beside them. It is unloaded when the main scene changes.</summary>
public sealed class FooterSceneStarter : OstraSceneStarter<FooterSceneContext>
{
    FooterRootView _rootView = null!;

    protected override bool WatchesBackground => false;
    protected override FooterSceneContext CreateDefaultContext() => new(SceneNames.OutGameMap, FooterView.ShowAnimationKey);

    protected override void OnLaunch()
    {
        _rootView.Setup();
        FooterStore.Instance.SetCurrentScene(Context.MainSceneName);
        EventBus.Instance.Publish(new PlayFooterAnimationAction(FooterView.ShowAnimationKey));
        if (Context.MainSceneName != SceneNames.OutGameUserProfile) return;
        EventBus.Instance.Publish(new SaveFooterCameraDepthAction());
        EventBus.Instance.Publish(new SetFooterCameraDepthAction(AppConstants.UiCameraDepth));
    }
}
