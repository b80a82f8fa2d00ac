using Ostra.OutGame.Map;
using Ostra.OutGame.Passes;
using Ostra.OutGame.StageClearPass.View;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class PassTests : GameTest
{
    static void Enter()
    {
        SkipFirstSteps();
        SkipLessons(TutorialType.UserLevelPassTutorial, TutorialType.CharaTrainingPass, TutorialType.StageClearPass);
        StatusAPI.SetBirthDate("199001");
        StatusAPI.SetUserLevelPassDailyAccessDate(TimeUtility.FormatDate(TimeUtility.NowSeconds));
        Scenes.Load(SceneNames.OutGameGamePassTop);
        WaitUntil("the passes are there", () => Find<GamePassTopBannerCellView>() is not null);
    }

    static void ChooseBanner(GamePassType type) => TapWhenReady(() => Find<GamePassTopListController>()?.Node.All<GamePassTopBannerCellView>()
        .FirstOrDefault(cell => Says(cell, GamePassTopBannerCellView.TitleOf(type))));

    [Fact]
    public void The_pass_button_has_a_badge_until_the_player_owns_the_platinum_pass()
    {
        EnterMap();
        foreach (var (pass, isMarked) in new[] { (VipPassType.Gold, true), (VipPassType.Platinum, false) })
        {
            Assert.True(VipPassStore.Instance.Activate((int)pass, silent: true));
            var button = Scenes.Active.Roots.Select(root => root.Below<MapGoldPassView>(inactive: true)).First(view => view is not null)!;
            Assert.Equal(isMarked, button.Node.Below<Noti>(inactive: true)!.Node.Active);
        }
    }

    [Fact]
    public void The_player_returns_to_the_map_if_all_passes_are_closed()
    {
        Enter();
        foreach (var pass in GamePassMasterAPI.GetOpenGamePasses()) pass.IsMaintenance = true;
        SceneNavigator.ChangeScene(new GamePassTopSceneContext(GamePassType.None));
        TapWhenReady(() => Find<CommonPopup>()?.CloseButtonInput as Component);
        WaitUntil("the player is home", () => Scenes.IsLoaded(SceneNames.OutGameMap));
    }

    [Fact]
    public void The_level_pass_gives_its_rewards_and_the_premium_track_adds_more()
    {
        Enter();
        StatusAPI.SetLevel(5);
        ChooseBanner(GamePassType.UserLevelPass);
        TapWhenReady(() => Find<CommonButton>("_receiveAllButton"));
        WaitUntil("the player is told", () => Find<ReceivedItemPopup>() is not null);
        Assert.True(Says(Find<ReceivedItemPopup>()!, "Your rewards are packed and delivered."));
        var gems = CurrencyWalletStore.Instance.TotalCoin.CurrentValue;
        TapWhenReady(() => Find<ReceivedItemPopup>()?.CloseButtonInput as Component);
        WaitUntil("it is closed", () => Find<ReceivedItemPopup>() is null);
        var due = UserLevelPassMasterAPI.GetRewardsOfPass(1).Where(reward => reward is { Level: <= 5, UserLevelPassRewardType: 1 });
        Assert.DoesNotContain(due, reward => UserLevelPassAPI.GetReward(reward.UserLevelPassRewardId) is not { IsReceived: true });

        TapWhenReady(() => Find<CommonButton>("_premiumButton"));
        TapWhenReady(() => Find<UserLevelPassBuyConfirmPopup>()?.PlayButton);
        WaitUntil("it is paid", () => UserLevelPassAPI.GetCurrent().IsPremium);
        TapWhenReady(() => Find<CommonButton>("_receiveAllAloneButton"));
        WaitUntil("the player is told", () => Find<ReceivedItemPopup>() is not null);
        WaitUntil("the gems are there", () => CurrencyWalletStore.Instance.TotalCoin.CurrentValue > gems);
    }

    [Fact]
    public void A_trained_courier_earns_the_rewards_of_its_pass_once()
    {
        Enter();
        var tamsin = CharacterAPI.Find(1)!;
        RecordStore.Instance.Change(tamsin, courier => courier.Level = 12);
        GamePassStore.Instance.ReloadPassStatus();
        ChooseBanner(GamePassType.CharaTrainingPass);
        WaitUntil("the training passes are there", () => Find<CharaTrainingPassListRawCellView>() is not null);
        TapWhenReady(() => Find<CharaTrainingPassListRawCellView>());
        WaitUntil("the pass is there", () => Find<GamePassUIView>() is not null);
        TapWhenReady(() => Find<CommonButton>("_receiveAllButton"));
        WaitUntil("the player is told", () => Find<ReceivedItemPopup>() is not null);
        TapWhenReady(() => Find<ReceivedItemPopup>()?.CloseButtonInput as Component);
        WaitUntil("it is closed", () => Find<ReceivedItemPopup>() is null);
        var rows = GamePassStore.Instance.CurrentPage.CurrentValue!.Rows;
        Assert.Equal([PassRewardState.Received, PassRewardState.Received, PassRewardState.None], rows.Take(3).Select(row => row.FreeReward.State));
        Assert.All(rows, row => Assert.Equal(PassRewardState.Lock, row.PremiumReward.State));
        Assert.False(Find<CommonButton>("_receiveAllButton")!.GetInteractable());

        TapWhenReady(() => Find<CommonButton>("_charaListButton"));
        TapWhenReady(() => Find<GamePassCharaListPopup>()?.CloseButtonInput as Component);
        WaitUntil("it is closed", () => Find<GamePassCharaListPopup>() is null);
        TapWhenReady(() => Find<CommonButton>("_backButton"));
        WaitUntil("the training passes are there again", () => Find<CharaTrainingPassListRawCellView>() is not null);
        TapWhenReady(() => Find<CommonButton>("_topBackButton"));
        ChooseBanner(GamePassType.StageClearPass);
        TapWhenReady(() => Find<StageClearPassCountryListCellView>());
    }

    [Theory, InlineData(CountryType.America, "Long Coast"), InlineData(CountryType.Re, "Second Lap")]
    public void The_stage_clear_pass_of_a_region_opens_once_the_player_has_reached_it(CountryType region, string name)
    {
        Enter();
        StatusMapAPI.SetTutorialCleared(region);
        foreach (var boss in MapMasterAPI.GetStages(1, region).Where(row => row.NodeType == (int)NodeKind.Boss))
        {
            StageAPI.AddStage(boss.StageId);
            StageAPI.ClearStage(boss.StageId, 1, 1);
        }
        ChooseBanner(GamePassType.StageClearPass);
        TapWhenReady(() => Region("Reach the Warm Isles to open"));
        Loop.RunFor(2);
        Assert.Null(Find<StageClearPassUIView>());

        TapWhenReady(() => Region(name));
        TapWhenReady(() => Find<CommonButton>("_premiumButton"));
        TapWhenReady(() => Find<UserLevelPassBuyConfirmPopup>()?.PlayButton);
        WaitUntil("it is paid", () => StageClearPassAPI.GetPasses().Any(pass => pass.IsPremium));
        TapWhenReady(() => Find<CommonButton>("_receiveAllAloneButton"));
        WaitUntil("the player is told", () => Find<ReceivedItemPopup>() is not null);
        Assert.Equal(4, StageClearPassAPI.GetRewards().Count(reward => reward.IsReceived));
    }

    static StageClearPassCountryListCellView? Region(string name) =>
        Find<StageClearPassCountryListController>()?.Node.All<StageClearPassCountryListCellView>().FirstOrDefault(cell => Says(cell, name));

    [Fact]
    public void Cleared_stages_fill_the_event_pass_and_gems_open_its_premium_track_after_the_event_too()
    {
        Clock.Set("2027-3-20 12:00:00");
        Restart();
        EnterMap();
        Loop.Run(new BackendStore().BuyAsync("fernquill.gems.3", "t", default));
        for (var road = 0; road < 30; road++) EventPassAPI.CountPlay();
        TapWhenReady(() => Find<CommonButton>("_openButton"));
        TapWhenReady(() => Find<CommonButton>("_eventPassButton"));
        WaitUntil("the pass is there", () => Find<EventPassUIView>() is not null);
        Loop.Run(GameApi.Instance.FetchUserInformation());
        TapWhenReady(() => Find<CommonButton>("_receiveAllButton"));
        TapWhenReady(() => Find<ReceivedItemPopup>()?.CloseButtonInput as Component);
        var pass = EventPassStore.BuildTop()!;
        var free = EventPassAPI.GetRewards().Count(reward => reward.IsReceived);
        Assert.Equal((pass.CurrentLevel, 0), (free, pass.ReceivableCount));

        TapWhenReady(() => Find<CommonButton>("_premiumButton"));
        TapWhenReady(() => Find<EventPassBuyConfirmPopup>()?.PlayButton);
        TapWhenReady(() => Find<CommonButton>("_receiveAllAloneButton"));
        TapWhenReady(() => Find<ReceivedItemPopup>()?.CloseButtonInput as Component);
        Assert.Equal(2 * free, EventPassAPI.GetRewards().Count(reward => reward.IsReceived));
        TapWhenReady(() => Find<CommonButton>("_backButton"));
        WaitUntil("the player is home again", () => Scenes.IsLoaded(SceneNames.OutGameMap));
    }
}
