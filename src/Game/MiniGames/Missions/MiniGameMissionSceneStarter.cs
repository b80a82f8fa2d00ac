using Ostra.Stores;

namespace Ostra.MiniGames;

/// <summary>What can be earned in one mini-game.</summary>
public sealed class MiniGameMissionSceneStarter : MiniGameMenuSceneStarter<MiniGameMissionSceneContext, MiniGameMissionBaseView>
{
    int _dummyMiniGameId = 1;

    protected override MiniGameMissionSceneContext CreateDefaultContext() => new(SceneNames.OutGameMiniGameMission, _dummyMiniGameId, MissionCategory.Daily);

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
        StageSkipStore.Instance.SetUp();
        GiftBoxStore.Instance.SetUp();
        InventoryStore.Instance.RegisterActions();
        InventoryStore.Instance.Initialize();
        CurrencyWalletStore.Instance.RegisterActions();
        CurrencyWalletStore.Instance.Initialize();
        MiniGameMapIconStore.Instance.RegisterActions();
        TutorialStore.Instance.Initialize();
    }
}
