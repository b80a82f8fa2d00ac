using Ostra.InGame;
using Ostra.OutGame.Event.Idle;
using Ostra.OutGame.Stage;
using Ostra.OutGame.Story;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.Start;

/// <summary>The lid is closed in the middle of something. Hours later it goes on, and the clock that frames go by has stood still.</summary>
public sealed class SleepTests : GameTest
{
    readonly HeldResponses _line;

    static CurrencyWalletStore Wallet => CurrencyWalletStore.Instance;

    public SleepTests()
    {
        BackendConnection.Handler = _line = new(BackendConnection.Handler);
        SkipFirstSteps();
        StatusAPI.SetBirthDate("199001");
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
    }

    void Sleep(int hours = 3)
    {
        App.Pause();
        Clock.Ahead += TimeSpan.FromHours(hours);
        App.Resume();
    }

    void WaitForTheRightTime() => WaitUntil("the clock is right again",
        () => !LoadingScreen.Instance.IsShowing && Math.Abs((TimeUtility.FromUtc(Clock.GetUtcNow().UtcDateTime) - TimeUtility.Now).TotalMinutes) < 1);

    void SleepDuring(string path, Func<Task> deed)
    {
        _line.Hold(path);
        var deal = deed();
        WaitUntil("the backend is asked", () => _line.HasAnswer);
        Sleep();
        Loop.RunFor(1);
        _line.Release();
        WaitUntil("it is done", () => deal.IsCompleted);
        Loop.Run(deal);
        WaitForTheRightTime();
    }

    [Fact]
    public void A_purchase_interrupted_by_sleep_is_delivered_once()
    {
        SleepDuring("/purchase", () => ShopStore.Instance.PurchaseCoinAsync(3));
        var gems = Wallet.TotalCoin.CurrentValue;
        Assert.Equal(IapProductAPI.GetProduct(ShopCoinMasterAPI.GetIapId(3)) is { } product ? product.PaidCoins + product.FreeCoins : 0, gems);

        var offer = StaminaRecoveryOffer.Create(gems, 0, 0, StaminaRecoveryOrigin.Header);
        var stamina = StatusAPI.GetStaminaCount();
        SleepDuring("/api/sp",
            () => PurchaseTransaction.BuyAsync(offer.Price, () => EventBus.Instance.Publish(new AddStaminaAction(offer.StaminaByCoins)), []));
        Loop.Run(UnfinishedPurchases.FinishAsync());
        Loop.Run(GameApi.Instance.FetchUserInformation());
        Assert.Equal((gems - offer.CoinCost, stamina + offer.StaminaByCoins), (Wallet.TotalCoin.CurrentValue, StatusAPI.GetStaminaCount()));
    }

    /// <summary>A new day has begun meanwhile, so the player has returned to the map by way of the title.</summary>
    [Fact]
    public void A_draw_that_the_map_has_completed_is_not_given_again_when_its_answer_arrives()
    {
        Loop.Run(Gems.GiveAsync(300));
        _line.Hold("/api/sp", isOnlyNext: true);
        EventBus.Instance.Publish(new PlayGachaAction(21, 2101));
        WaitUntil("it is paid", () => _line.HasAnswer);
        DataContainers.Instance.PlayerData.LoadAll();
        Loop.Run(UnfinishedDraws.FinishAsync());
        _line.Release();
        WaitUntil("the answer has arrived", () => !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        Assert.Equal((1, false), (GachaHistoryAPI.GetAll().Count, PopupProvider.Instance.HasPopup));
    }

    [Fact]
    public void Waking_up_during_a_story_signs_in_once()
    {
        SceneNavigator.OpenSubScene(new StorySceneContext(StoryPosition.Footer, "Opening/opening", null, false, 0));
        WaitUntil("the story is told", () => Find<StoryMessageView>() is not null);
        Loop.RunFor(1);
        var before = _line.Logins;
        Sleep();
        WaitForTheRightTime();
        Assert.Equal(before + 1, _line.Logins);
    }

    [Fact]
    public void Minimising_the_game_repeatedly_on_a_slow_connection_signs_in_only_twice()
    {
        var before = _line.Logins;
        _line.Hold("/api/lgn");
        Sleep();
        WaitUntil("the backend is asked", () => _line.HasAnswer);
        for (var i = 0; i < 5; i++) Sleep();
        Loop.RunFor(1);
        _line.Release();
        WaitUntil("the game signs in for the last return", () => _line.Logins > before + 1);
        WaitForTheRightTime();
        Loop.RunFor(1);
        Assert.Equal(before + 2, _line.Logins);
    }

    /// <summary>After a sleep during a battle, the game only signs in. The new day begins when it starts the next time.</summary>
    [Fact]
    public void Returning_players_get_one_calendar_even_if_the_game_ends_right_after_the_login()
    {
        Clock.Ahead += TimeSpan.FromDays(20);
        Loop.Run(GameApi.Instance.RegisterOrLoginServer());
        Loop.Run(GameApi.Instance.FetchUserInformation());
        for (var start = 0; start < 2; start++)
        {
            Restart();
            Scenes.Load(SceneNames.OutGameMap);
            WaitForMap();
            Assert.Single(DataContainers.Instance.PlayerData.PlayerLocalPeriodLoginBonusList);
        }
    }

    [Fact]
    public void Stamina_comes_back_while_a_defeat_is_open()
    {
        Assert.True(Loop.Run(StageGate.EnterAsync(new(StageType.Normal, 1001), "")));
        WaitUntil("the board is there", () => BoardModel.IsInit && BoardModel.Instance.IsInputEnabled);
        EventBus.Instance.Publish(new GameOverMessage(GameEndReason.Escape));
        WaitUntil("the stage is lost", () => Find<CommonTextButton>("_retryButton") is not null);
        Assert.Equal(59, StaminaStore.Instance.Stamina.CurrentValue);
        Clock.Ahead += TimeSpan.FromMinutes(6);
        TimeUtility.ForgetServerTime();
        Loop.RunFor(2);
        Assert.Equal(60, StaminaStore.Instance.Stamina.CurrentValue);
    }

    [Fact]
    public void The_timer_of_a_raid_stops_until_the_player_is_signed_in_again()
    {
        for (var courier = 1; courier <= 15; courier++) CharacterAPI.Acquire(courier, isGacha: false, 1, sendLog: false);
        RaidEventStore.Instance.Initialize(2);
        SceneNavigator.ChangeScene(new RaidInGameSceneContext(201));
        WaitUntil("the clock runs", () =>
        {
            Find<TutorialSlidePopup>()?.HideImmediately();
            return RaidInGameModel.IsInit && RaidInGameModel.Instance.IsRunningObservable.CurrentValue;
        });
        _line.Hold("/api/lgn");
        Sleep();
        WaitUntil("the backend is asked", () => _line.HasAnswer);
        var elapsed = RaidInGameModel.Instance.Elapsed;
        Loop.RunFor(5);
        Assert.Equal(elapsed, RaidInGameModel.Instance.Elapsed);
        _line.Release();
        WaitUntil("it runs again", () => RaidInGameModel.Instance.Elapsed > elapsed);
    }

    [Fact]
    public void The_Night_Ride_reports_the_distance_covered_during_sleep()
    {
        Ride();
        Sleep();
        WaitUntil("a film is offered for more of it", () => Find<DPGetPopup>() is not null);
        WaitForTheRightTime();
    }

    [Fact]
    public void The_distance_covered_during_sleep_is_reported_at_the_next_visit_if_a_new_day_has_begun()
    {
        Ride();
        Sleep(24);
        WaitUntil("a new day has begun", () => Find<CommonPopup>() is not null);
        Loop.RunFor(1);
        Assert.Null(Find<DPGetPopup>());
        Restart();
        EnterMap();
        Ride();
        Assert.NotNull(Find<DPGetPopup>());
    }

    static void Ride()
    {
        SkipLessons(TutorialType.IdleEventTutorial, TutorialType.IdleEventBikeWashTutorial);
        RecordStore.Instance.Change(IdleAPI.GetOrCreate(1), row => row.IsShowOpening = true);
        foreach (var stop in new[] { 10, 20 }) IdleCurrentLapStageAPI.RecordStage(1, 11, stop, 1, isConditionMet: false, isFinished: true);
        SceneNavigator.ChangeScene(new IdleEventTopSceneContext(1));
        WaitUntil("the bike rides", () => Find<IdleEventTopUIView>() is not null && (IdleEventModel.Instance.IsDriving || Find<DPGetPopup>() is not null));
    }
}
