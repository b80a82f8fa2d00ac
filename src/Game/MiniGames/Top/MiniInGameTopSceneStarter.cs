using Ostra.Nuts.InGame;
using Ostra.Stores;
using ZQ.Lumenfold;

namespace Ostra.MiniGames;

/// <summary>The entrance of one mini-game.</summary>
public sealed class MiniInGameTopSceneStarter : OstraSceneStarter<MiniInGameTopSceneContext>
{
    MiniInGameTopBaseView _baseView = null!;
    SimpleRootView _rootView = null!;

    protected override MiniInGameTopSceneContext CreateDefaultContext() => new(SceneNames.MiniInGameTop, 1);

    protected override void OnStart()
    {
        base.OnStart();
        OpenHeaderAndFooter();
    }

    protected override void OnLaunch()
    {
        _baseView.Setup();
        _rootView.Setup();
        GiftBoxStore.Instance.Initialize();
        GiftBoxStore.Instance.RegisterActions();
        VipPassStore.Instance.Initialize();
        VipPassStore.Instance.RegisterActions();
        TutorialStore.Instance.RegisterActions();
        TutorialStore.Instance.Initialize();
        var games = MiniGameMapIconStore.Instance;
        games.RegisterActions();
        games.Initialize(Context.MiniGameId);
        games.CurrentPlay!.Load(GoldPass.IsActive);
        MiniGameMissionStore.Instance.RegisterActions();
        MiniGameMissionStore.Instance.Initialize(Context.MiniGameId);
        MiniGameTopStore.Instance.Initialize(Context.MiniGameId);
        if (games.SelectedGame is { BgmFileName.Length: > 0 } game) PlayBgm("Audio/BGM/" + game.BgmFileName);
    }

    protected override void OnLaunched() => _baseView.ShowTutorial(isFirstTime: true);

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
