using Ostra.OutGame.Gacha;
using Ostra.Stores;
using Shared.UI;
using Shared.Utility;
using ZQ.Lumenfold;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class RecruitingTests : GameTest
{
    const int LanternNight = 21, Price = 3000, Purse = 3200;

    static void Open(int gachaId)
    {
        SkipFirstSteps();
        SceneNavigator.ChangeScene(SceneNames.OutGameGachaTop, SceneConnectMode.Single, new GachaTopSceneContext(SceneNames.OutGameTitle, gachaId), null, false);
        WaitUntil("the ways to draw are there", () => Find<GachaPlayButton>() is not null);
        Loop.RunFor(1);
    }

    static void FillPurse() => Loop.Run(EventBus.Instance.PublishAsync(new AcquireServerCurrencyAction(
        [RewardEntryFactory.Create(new(ItemType.FreeCoin, Purse), new(RewardRoute.LoginBonus, 1), 0, RewardKeyFactory.ForLoginBonus(1, 1, new(ItemType.FreeCoin, Purse)))])));

    [Fact]
    public void Ten_recruits_are_paid_once_shown_and_kept()
    {
        Open(LanternNight);
        FillPurse();
        Assert.Equal(Purse, GameApi.Instance.FreeCoin.CurrentValue);

        Tap(Find<GachaPlayButtonAreaView>()!.Node.All<GachaPlayButton>()[1]);
        Loop.RunFor(1);
        Tap(Find<GachaPlayConfirmPopup>()!.PlayButton);
        WaitUntil("the film runs", () => Scenes.IsLoaded(SceneNames.OutGameGacha));
        Assert.Equal(Purse - Price, GameApi.Instance.FreeCoin.CurrentValue);
        var drawn = GachaTopStore.Instance.LastPlayResult!.Items;
        Assert.Equal(10, drawn.Count);
        Assert.All(drawn, item => Assert.True((ItemType)item.ItemType == ItemType.Character ? CharacterAPI.Find(item.ItemId) is not null : SupportCardAPI.Get(item.ItemId) is not null));

        Tap<CommonButton>("_skipButton");
        Loop.RunFor(1);
        Tap((CommonButton)Find<GachaAllSkipConfirmPopup>()!.YesButtonInput);
        WaitUntil("everything stands there", () => Find<GachaResultView>() is { CurrentResultAnimeState.CurrentValue: ResultAnimeState.ListAnime });
        Loop.RunFor(2);
        Assert.Equal(10, Find<GachaResultView>()!.Node.All<RewardThumbView>().Length);
        // What is left doesn't pay for another ten.
        Assert.False(Find<CommonTextButton>("again") is { Node.IsActive: true });
        Tap<CommonTextButton>("back");
        WaitUntil("the player is back where the draw was made", () => Find<GachaTopRootView>() is not null);
    }

    [Fact]
    public void Whoever_has_too_few_gems_is_shown_the_way_to_more_and_pays_nothing()
    {
        Open(LanternNight);
        Tap(Find<GachaPlayButton>()!);
        Loop.RunFor(1);
        var popup = Find<GachaPlayConfirmPopup>()!;
        Assert.False(popup.PlayButton.Node.IsActive);
        Assert.True(((CommonButton)popup.PurchaseDiaButtonInput).Node.IsActive);
    }

    [Fact]
    public void The_show_goes_on_by_itself_and_stands_still_only_for_a_question()
    {
        Open(LanternNight);
        FillPurse();
        EventBus.Instance.Publish(new PlayGachaAction(LanternNight, 2102));
        WaitUntil("the film waits", () => Find<GachaView>() is not null);
        while (!Scenes.IsLoaded(SceneNames.OutGameGachaResult))
        {
            Loop.RunFor(1.1f);
            TapAt(new(320, 560));
        }
        WaitUntil("the lanterns hang there, whoever only watches", () => Find<GachaResultView>() is { CurrentResultAnimeState.CurrentValue: ResultAnimeState.ListAnime });
        var skip = Find<GachaResultView>()!.Node.All<CommonTextButton>().First(button => button.Node.IsActive);
        Tap(skip);
        Loop.RunFor(1);
        Assert.Equal(0, Time.Scale);
        Tap((CommonButton)Find<GachaAllSkipConfirmPopup>()!.CloseButtonInput);
        Loop.RunFor(1);
        Assert.Equal(1, Time.Scale);
        Assert.NotEqual(ResultAnimeState.None, Find<GachaResultView>()!.CurrentResultAnimeState.CurrentValue);
    }

    [Theory]
    [InlineData(3f, "3%")]
    [InlineData(.75f, "0.75%")]
    [InlineData(1.125f, "1.125%")]
    [InlineData(100f, "100%")]
    [InlineData(.4f, "0.4%")]
    [InlineData(0f, "0%")]
    public void Odds_are_told_exactly(float percent, string text) => Assert.Equal(text, GachaRatePanelView.Format(percent));

    [Fact]
    public void The_odds_that_are_shown_are_those_of_the_draw()
    {
        Open(LanternNight);
        const int Draws = 20_000;
        var detail = GachaAPI.GetDetailsOfGacha(LanternNight)[0];
        var shown = GachaAPI.GetNormalRates(LanternNight).GroupBy(rate => rate.Rarity).ToDictionary(group => group.Key, group => group.Sum(rate => rate.Percent));
        Assert.Equal(100, shown.Values.Sum(), .01f);
        var drawn = GachaAPI.DrawPatterns(Draws, detail.NormalGroupId, 0, 0).CountBy(pattern => RewardLookup.GetRarity((ItemType)pattern.ItemType, pattern.ItemId)).ToDictionary();
        Assert.All(shown, rate => Assert.Equal(rate.Value, drawn[rate.Key] * 100f / Draws, 1.5f));
    }
}
