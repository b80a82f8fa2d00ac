using Ostra.Stores;

namespace Ostra.OutGame.Deck;

/// <summary>Where the player puts teams together, for a stage or for later.</summary>
public sealed class DeckSceneStarter : OstraSceneStarter<DeckSceneContext>
{
    DeckRootView _rootView = null!;

    protected override DeckSceneContext CreateDefaultContext() => new(SceneNames.OutGameMap, 1, null, null, "");

    protected override void OnLaunch()
    {
        _rootView.Setup();
        DeckStore.Instance.Initialize(Context.SourceSceneName, Context.DeckNumber, Context.DeckEntries, Context.SourceStageDetail);
        DeckStore.Instance.RegisterActions();
        TutorialStore.Instance.Initialize();
        TutorialStore.Instance.RegisterActions();
        MissionStore.Instance.RegisterActions();
        GiftBoxStore.Instance.RegisterActions();
        PlayBgm("Audio/BGM/bgm_outgame");
    }

    protected override void OnDestroy()
    {
        EventBus.Instance.Destroy();
        base.OnDestroy();
    }
}
