using Ostra.Stores;

namespace Ostra.OutGame.Deck;

public sealed class TeamDeckRootView : SimpleRootView;

/// <summary>Where the teams for a raid are put together.</summary>
public sealed class TeamDeckSceneStarter : OstraSceneStarter<DeckSceneContext>
{
    TeamDeckRootView _rootView = null!;

    protected override bool ClearsBus => true;
    protected override DeckSceneContext CreateDefaultContext() =>
        new(1, null, null, "RaidBg/raid_bg_20051") { SourceSceneName = SceneNames.RaidEventTop };

    protected override void OnLaunch()
    {
        RaidDeckAPI.InitializeDecks();
        _rootView.Setup();
        TeamDeckStore.Instance.Initialize(Context);
        PlayOutGameBgm(Context.SourceSceneName);
    }
}
