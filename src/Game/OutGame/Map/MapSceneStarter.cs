using Ostra.InGame;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Map;

/// <summary>
/// The home map, from which everything is reached and to which every stage returns. It prepares what the screens around it need,
/// and takes in what has arrived for the player meanwhile.
/// </summary>
public sealed class MapSceneStarter : MapSceneStarterBase<MapSceneContext>
{
    MapFieldView _mapFieldView = null!;

    protected override MapSceneContext CreateDefaultContext() => new(SceneNames.OutGameMap, 0, false, false, null);

    protected override async Task OnLaunchAsync(CancellationToken token)
    {
        SetUpStoresOfTheMap();
        SetUpView();
        if (Context.ReturnStageDetail is { } stage)
            MapStore.Instance.AppealsDone.Take(1).Subscribe(_ => _mapFieldView.MapView?.ShowStageDetail(stage.StageId)).AddTo(this);
        MapStore.Instance.Initialize(Context.StageDetailId, Context.StageCleared, Context.HighlightResult, Context.SourceSceneName);
        SetUpStoresAroundTheMap();
        await BadgeStore.Instance.RefreshAsync(token, fetchFriendRequests: true);
        TellWhatIsGoingOn();
        AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Root);
        MapFieldView.PlayMapMusic(MapStore.Instance.CurrentCountry);
        await MapArrival.TakeInAsync(token);
        // What the last stage has changed is shown only once.
        SceneNavigator.SetReturnScene(SceneNames.OutGameMap, Context with { StageCleared = false, HighlightResult = false });
        await AbnormalEndCompensation.CompensateOnMapAsync(token);
        ShowHeaderAndFooter();
    }

    protected override void OnLaunched() => MapStore.Instance.IsComplete = true;

    /// <summary>The views ask these as soon as they are set up.</summary>
    static void SetUpStoresOfTheMap()
    {
        VipPassStore.Instance.SetUp();
        ShopPackStore.Instance.RegisterActions();
        ShopPackStore.Instance.Initialize(ShopCategory.Pack, 0, false);
        CurrencyWalletStore.Instance.RegisterActions();
        CurrencyWalletStore.Instance.Initialize();
        EventBus.Instance.Publish(new RefreshShopAppealsAction(ShopPackMasterAPI.GetPacksOnSale(), ShopStore.Instance.CoinRows));
        MissionStore.Instance.Initialize();
        LotteryStore.Instance.Initialize(VipPassStore.Instance.HasActivePass, TimeUtility.Now);
        LotteryStore.Instance.RegisterActions();
        TrainingStageStore.Instance.RegisterActions();
        SpecialPageStore.Instance.SetUp();
        CollectingStore.Instance.SetUp();
        MapStore.Instance.RegisterActions();
        ScratchStore.Instance.SetUp();
        MiniGameMapIconStore.Instance.SetUp();
        ExchangeStore.Instance.SetUp();
        FesGachaStore.Instance.RegisterActions();
    }

    static void SetUpStoresAroundTheMap()
    {
        AnnounceStore.Instance.SetUp();
        GiftBoxStore.Instance.SetUp();
        InventoryStore.Instance.SetUp();
        ChallengeTicketStore.Instance.SetUp();
        GasolineStore.Instance.SetUp();
        StaminaStore.Instance.SetUp();
        DeckStore.Instance.Initialize();
        DeckStore.Instance.RegisterActions();
        CharacterStore.Instance.CharacterParameterRegisterAction();
        EventBus.Instance.Publish(new RefreshMaxTotalPowerAction());
        BannerStore.Instance.Initialize(BannerPlace.Home);
        FriendStore.Instance.RegisterActions();
        TutorialStore.Instance.Initialize();
    }

    /// <summary>Everything that the keys around the map show.</summary>
    static void TellWhatIsGoingOn()
    {
        var bus = EventBus.Instance;
        EventPassStore.Instance.RegisterTopHandler();
        bus.Publish(new RequestEventPassTopAction());
        UserProfileStore.Instance.RegisterActions();
        bus.Publish(new RequestVipPassSetAction());
        BankStore.Instance.SetUp();
        StageSkipStore.Instance.SetUp();
        TrainingBoostStore.Instance.Initialize();
        TrainingBoostStore.Instance.RegisterActions();
        UserLevelPassStore.Instance.RegisterActions();
        StageClearPassStore.Instance.RegisterPremiumHandler();
        bus.Publish(new LoadUserLevelPassHeaderAction());
        bus.Publish(new RefreshSpecialPageTimerAction());
        bus.Publish(new ShowCollectingVipPanelAction());
        bus.Publish(new FesGachaButtonStateAction());
        if (OfficialSiteBannerStore.Instance.CurrentBanner is { } banner) bus.Publish(new ShowPendingNotificationAction(banner));
        else bus.Publish(new ShowOfficialUrlAction(CommonTexts.GetText("official_url")));
    }
}
