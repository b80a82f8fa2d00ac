using Ostra.Stores;
using ZQ.Lumenfold;

namespace Ostra.MiniGames;

/// <summary>The list of the mini-games.</summary>
public sealed class MiniGameTopSceneStarter : OstraSceneStarter<MiniGameTopSceneContext>
{
    MiniGameTopBaseView _baseView = null!;

    protected override MiniGameTopSceneContext CreateDefaultContext() => new(SceneNames.OutGameMiniGameTop);

    protected override void OnStart()
    {
        base.OnStart();
        OpenHeaderAndFooter();
    }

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

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        EventBus.Instance.Publish(new PlayHeaderAnimationAction("Hide"));
        EventBus.Instance.Publish(new PlayFooterAnimationAction("Hide"));
        _baseView.Leave();
        await base.PrepareUnloadSceneAsync(nextSceneName, token);
    }

    protected override void OnDestroy()
    {
        EventBus.Instance.Destroy();
        base.OnDestroy();
    }
}
