using Ostra.Stores;

namespace Ostra.OutGame.Character;

public sealed class SupportCardDetailRootView : SimpleRootView;

/// <summary>A keepsake's own page, over the screen that opened it, whose music goes on.</summary>
public sealed class SupportCardDetailSceneStarter : OstraSceneStarter<SupportCardDetailSceneContext>
{
    SupportCardDetailRootView _rootView = null!;

    /// <summary>The screen below does.</summary>
    protected override bool WatchesBackground => false;
    protected override SupportCardDetailSceneContext CreateDefaultContext() => new(3) { SourceSceneName = SceneNames.OutGameCharacterTop };

    protected override void OnLaunch()
    {
        _rootView.Setup();
        SupportCardDetailStore.Instance.Initialize(Context.SourceSceneName, Context.SelectUniqId);
    }
}
