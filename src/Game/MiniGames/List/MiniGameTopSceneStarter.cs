using Ostra.Stores;

namespace Ostra.MiniGames;

/// <summary>The list of the mini-games.</summary>
public sealed class MiniGameTopSceneStarter : MiniGameMenuSceneStarter<MiniGameTopSceneContext, MiniGameTopBaseView>
{
    protected override MiniGameTopSceneContext CreateDefaultContext() => new(SceneNames.OutGameMiniGameTop);

    protected override void OnLaunch()
    {
        var games = MiniGameMapIconStore.Instance;
        games.Initialize();
        games.RegisterActions();
        TutorialStore.Instance.Initialize();
        _baseView.Setup();
        games.ShowSelectList();
        PlayBgm("Audio/BGM/bgm_outgame");
    }
}
