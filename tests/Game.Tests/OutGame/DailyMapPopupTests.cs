using Ostra.OutGame.Character;
using Ostra.OutGame.Gacha;
using Ostra.OutGame.Offers;
using Ostra.OutGame.TeamRank;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>What a player finds on the map at the beginning of a day.</summary>
public sealed class DailyMapPopupTests : GameTest
{
    const int Gold = 1;

    /// <returns>The types of all popups that opened, in order.</returns>
    List<Type> ComeHome()
    {
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        var seen = new List<BasePopup>();
        SceneNavigator.ChangeScene(new MapSceneContext());
        var isDone = false;
        WaitUntil("the map is asked for", () => Scenes.IsLoaded(SceneNames.OutGameMap));
        using var done = MapStore.Instance.AppealsDone.Subscribe(_ => isDone = true);
        var frame = 0;
        WaitUntil("everything has been told", () =>
        {
            if (Find<BasePopup>() is { } popup && !seen.Contains(popup)) seen.Add(popup);
            if (frame++ % 30 == 29) GoOn();
            return isDone;
        });
        return [.. seen.Select(popup => popup.GetType())];
    }

    static int GemsOfPass => GiftBoxAPI.GetAll().Where(gift => gift.ItemType == (int)ItemType.FreeCoin)
        .Where(gift => gift.RouteId.StartsWith($"{RewardRoute.GoldPassLoginBonus}", StringComparison.Ordinal)).Sum(gift => gift.Amount);

    [Fact]
    public void A_pass_gives_its_gems_on_every_day_that_the_player_comes_and_the_rest_when_it_has_ended()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        Assert.True(VipPassStore.Instance.Activate(Gold, silent: true));
        var pass = VipPassStore.Instance.BuildPassDto(VipPassType.Gold, inApp: true)!;
        for (var day = 1; day <= 2; day++)
        {
            ComeHome();
            Assert.Equal(day * pass.DailyFreeCoin, GemsOfPass);
            Clock.Ahead += TimeSpan.FromDays(day == 1 ? 1 : 60);
            Restart();
        }
        ComeHome();
        Assert.Equal(pass.LimitDayCount * pass.DailyFreeCoin, GemsOfPass);
    }

    [Fact]
    public void News_passes_and_the_jar_come_one_by_one_and_not_again_on_the_same_day()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        foreach (var boss in new[] { CommonConstants.GetInt("first_area_boss_stage_id"), GoldPassConstants.GetInt("unlock_appeal_gold_pass_stage_id") })
        {
            StageAPI.AddStage(boss);
            StageAPI.ClearStage(boss, 3, 1);
        }

        var first = ComeHome();
        Assert.Equal([typeof(GoldPassAppealPopup), typeof(GoldPassAppealPopup)], first.FindAll(type => type == typeof(GoldPassAppealPopup)));
        Assert.Contains(typeof(AnnounceDetailPopup), first);
        Assert.Contains(typeof(BankPopup), first);
        Assert.Contains(typeof(ShopAppealPopup), first);
        Assert.True(first.LastIndexOf(typeof(GoldPassAppealPopup)) < first.IndexOf(typeof(AnnounceDetailPopup)));

        Restart();
        Assert.DoesNotContain(ComeHome(), type => type == typeof(GoldPassAppealPopup) || type == typeof(AnnounceDetailPopup) || type == typeof(BankPopup));
    }

    [Fact]
    public void Results_of_a_draw_are_shown_once_on_the_map_if_the_game_ended_before_they_were_seen()
    {
        const int lanternNight = 21, one = 2101;
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        Loop.Run(new BackendStore().BuyAsync("fernquill.gems.3", "t", default));
        Loop.Run(GameApi.Instance.FetchUserInformation());
        Loop.Run(EventBus.Instance.PublishAsync(new PlayGachaAction(lanternNight, one)));
        foreach (var times in new[] { 1, 0 })
        {
            Restart();
            Assert.Equal(times, ComeHome().Count(type => type == typeof(ReceivedItemPopup)));
        }
    }

    [Fact]
    public void Returning_players_are_offered_no_pass_on_the_first_day_and_one_at_a_time_later()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        var boss = GoldPassConstants.GetInt("unlock_appeal_gold_pass_stage_id");
        StageAPI.AddStage(boss);
        StageAPI.ClearStage(boss, 3, 1);
        int[] offers = [.. new[] { 30, 1, 1, 1 }.Select(days =>
        {
            Clock.Ahead += TimeSpan.FromDays(days) + TimeSpan.FromMinutes(10);
            Restart();
            return ComeHome().Count(type => type == typeof(GoldPassAppealPopup));
        })];
        Assert.Equal([0, 1, 0, 1], offers);
    }

    [Fact]
    public void News_of_a_recurring_event_are_new_each_time()
    {
        SkipFirstSteps();
        Assert.NotEmpty(ReadNewsOn("2027-2-3"));
        Assert.Empty(ReadNewsOn("2027-2-4"));
        var news = ReadNewsOn("2027-5-3");
        Assert.Contains(news, row => row.DestSceneName == SceneNames.RaidEventTop);
        Assert.DoesNotContain(news, row => row.Category == (int)AnnounceCategory.Info);

        List<AnnounceV2Entity> ReadNewsOn(string date)
        {
            Clock.Set($"{date} 12:00:00");
            Restart();
            Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
            var news = AnnounceQuery.GetOpenAnnounces().FindAll(row => AnnounceAPI.IsNew(row.AnnounceId));
            AnnounceAPI.MarkNoticesRead();
            return news;
        }
    }

    [Fact]
    public void The_map_reminds_of_unspent_points_of_a_past_event_before_other_notices()
    {
        const int February = 102;
        SkipFirstSteps();
        Clock.Set("2027-2-10 12:00:00");
        Restart();
        ComeHome();
        EventPoints.Add(EventKind.Raid, February, 500, new(RewardRoute.Debug));
        Assert.Equal("New tries daily", MapStore.Instance.NoticeWord.CurrentValue);
        Clock.Set("2027-2-18 12:00:00");
        Restart();
        ComeHome();
        Assert.Equal("Spend your points!", MapStore.Instance.NoticeWord.CurrentValue);
        Assert.True(EventPoints.TrySpend(EventKind.Raid, February, 500));
        ComeHome();
        Assert.Equal("Double manuals!", MapStore.Instance.NoticeWord.CurrentValue);
    }

    [Fact]
    public void New_players_are_welcomed_and_see_no_offers_yet()
    {
        SkipFirstSteps();
        var told = ComeHome();
        Assert.Single(told, typeof(AnnounceDetailPopup));
        Assert.DoesNotContain(told, type => type == typeof(CloseUpAreaPopup) || type == typeof(BankPopup) || type.IsSubclassOf(typeof(OfferPopup)));
    }

    [Fact]
    public void A_higher_team_rank_is_shown_before_the_news()
    {
        SkipFirstSteps();
        CharacterAPI.SetLevelAndExp(DeckAPI.GetCurrentLeader()!.ChracterSlot, 60, 0);
        Type[] order = [typeof(TeamRankPopup), typeof(AnnounceDetailPopup)];
        Assert.Equal(order, ComeHome().Intersect(order));
    }

    /// <summary>The popup before this one ignores taps during its animation, which makes players tap repeatedly.</summary>
    [Fact]
    public void Fast_taps_do_not_close_the_reward_popup_unseen()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        var reward = AppServices.PopupProvider.Provide<CommonRewardPopup>();
        reward.Setup(RewardLookup.BuildDisplayRecord(ItemType.FreeCoin, 0), 40);
        var anywhere = ((Component)reward.CloseButtonInput).Box.MiddleOnScreen;
        for (var tap = 0; tap < 3; tap++, Loop.RunFor(.1f)) TapAt(anywhere);
        Assert.False(reward.IsClosing);
        Loop.RunFor(.5f);
        TapAt(anywhere);
        Loop.RunFor(.5f);
        Assert.False(reward.IsAlive());
    }

    [Theory]
    [InlineData(9, false)]
    [InlineData(10, true)]
    public void Featured_awakenings_are_shown_before_their_news_once_the_player_may_get_there(int level, bool isShown)
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        StatusAPI.SetLevel(level);
        var told = ComeHome();
        Assert.Equal(isShown, told.IndexOf(typeof(CharacterAwakeningEffectPopup)) is >= 0 and var film && film < told.IndexOf(typeof(AnnounceDetailPopup)));
        Assert.NotEqual(isShown, AnnounceAPI.IsNew(AnnounceQuery.GetOpenAnnounces().Find(row => row.Category == (int)AnnounceCategory.Awakening)!.AnnounceId));
    }
}
