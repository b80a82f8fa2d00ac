using Ostra.Stores;

namespace Ostra.OutGame.Character;

public sealed class SupportCardDetailRootView : SimpleRootView;

/// <summary>A keepsake's page. It opens on top of another screen, whose music continues.</summary>
public sealed class SupportCardDetailSceneStarter : OstraSceneStarter<SupportCardDetailSceneContext>
{
    SupportCardDetailRootView _rootView = null!;

    /// <summary>The screen below already reacts when the game is paused or resumed.</summary>
    protected override bool WatchesBackground => false;
    protected override SupportCardDetailSceneContext CreateDefaultContext() => new(3) { SourceSceneName = SceneNames.OutGameCharacterTop };

    protected override void OnLaunch()
    {
        _rootView.Setup();
        SupportCardDetailStore.Instance.Initialize(Context.SourceSceneName, Context.SelectUniqId);
    }
}
