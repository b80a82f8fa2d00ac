using Ostra.Stores;
using ZQ.Lumenfold;

namespace Ostra.MiniGames;

/// <summary>What can be earned in one mini-game.</summary>
public sealed class MiniGameMissionSceneStarter : OstraSceneStarter<MiniGameMissionSceneContext>
{
    int _dummyMiniGameId = 1;
    MiniGameMissionBaseView _baseView = null!;

    protected override MiniGameMissionSceneContext CreateDefaultContext() => new(SceneNames.OutGameMiniGameMission, _dummyMiniGameId, MissionCategory.Daily);

    protected override void OnStart()
    {
        base.OnStart();
        OpenHeaderAndFooter();
    }

    protected override void OnLaunch()
    {
        var missions = MiniGameMissionStore.Instance;
        missions.Open(Context.MiniGameId);
        missions.RegisterActions();
        missions.SourceSceneName = Context.SourceSceneName;
        SetUpStores();
        _baseView.Setup();
        EventBus.Instance.Publish(new InitializeMiniGameMissionAction(Context.MissionKind));
        if (missions.Master is { BgmFileName.Length: > 0 } game) PlayBgm("Audio/BGM/" + game.BgmFileName);
    }

    /// <summary>Whatever a reward may be, its store takes it.</summary>
    static void SetUpStores()
    {
        VipPassStore.Instance.Initialize();
        StageSkipStore.Instance.Initialize();
        StageSkipStore.Instance.RegisterActions();
        GiftBoxStore.Instance.Initialize();
        GiftBoxStore.Instance.RegisterActions();
        InventoryStore.Instance.RegisterActions();
        InventoryStore.Instance.Initialize();
        CurrencyWalletStore.Instance.RegisterActions();
        CurrencyWalletStore.Instance.Initialize();
        MiniGameMapIconStore.Instance.RegisterActions();
        TutorialStore.Instance.Initialize();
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
