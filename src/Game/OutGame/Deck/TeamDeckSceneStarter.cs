using Ostra.Stores;

namespace Ostra.OutGame.Deck;

public sealed class TeamDeckRootView : SimpleRootView;

/// <summary>Where the teams for a raid are put together.</summary>
public sealed class TeamDeckSceneStarter : OstraSceneStarter<DeckSceneContext>
{
    TeamDeckRootView _rootView = null!;

    protected override bool ClearsBus => true;
    protected override DeckSceneContext CreateDefaultContext() =>
        new(Scenes.Exists(SceneNames.RaidEventTop) ? SceneNames.RaidEventTop : SceneNames.OutGameMap, 1, null, null, "RaidBg/raid_bg_20051");

    protected override void OnLaunch()
    {
        RaidDeckAPI.InitializeDecks();
        _rootView.Setup();
        TeamDeckStore.Instance.Initialize(Context);
        PlayOutGameBgm(Context.SourceSceneName);
    }
}
