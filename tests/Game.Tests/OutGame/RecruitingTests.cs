using Ostra.OutGame.Gacha;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class RecruitingTests : GameTest
{
    const int LanternNight = 21, Price = 3000, Purse = 3200;

    static void Open(int gachaId)
    {
        SkipFirstSteps();
        SceneNavigator.ChangeScene(new GachaTopSceneContext(gachaId));
        WaitUntil("the ways to draw are there", () => Find<GachaPlayButton>() is not null);
        Loop.RunFor(1);
    }

    static void FillPurse() => Loop.Run(Gems.GiveAsync(Purse));

    [Fact]
    public void Ten_recruits_are_paid_once_shown_and_kept()
    {
        Open(LanternNight);
        FillPurse();
        Assert.Equal(Purse, GameApi.Instance.FreeCoin.CurrentValue);
        Assert.False(BadgeStore.Instance.HasNewGacha.CurrentValue);

        Tap(Find<GachaPlayButtonAreaView>()!.Node.All<GachaPlayButton>()[1]);
        Loop.RunFor(1);
        Tap(Find<GachaPlayConfirmPopup>()!.PlayButton);
        WaitUntil("the film runs", () => Scenes.IsLoaded(SceneNames.OutGameGacha));
        Assert.Equal(Purse - Price, GameApi.Instance.FreeCoin.CurrentValue);
        var drawn = GachaTopStore.Instance.LastPlayResult!.Items;
        Assert.Equal(10, drawn.Count);
        Assert.All(drawn, item => Assert.True((ItemType)item.ItemType == ItemType.Character
            ? CharacterAPI.Find(item.ItemId) is not null : SupportCardAPI.Get(item.ItemId) is not null));

        Tap<CommonButton>("_skipButton");
        Loop.RunFor(1);
        Tap((CommonButton)Find<GachaAllSkipConfirmPopup>()!.YesButtonInput);
        WaitUntil("everything stands there", () => Find<GachaResultView>() is { CurrentResultAnimeState.CurrentValue: ResultAnimeState.ListAnime });
        Loop.RunFor(2);
        Assert.Equal(10, Find<GachaResultView>()!.Node.All<RewardThumbView>().Length);
        Assert.Empty(UnfinishedDraws.TakeRestored());
        // What is left doesn't pay for another ten.
        Assert.False(Find<CommonTextButton>("again") is { Node.IsActive: true });
        Tap<CommonTextButton>("_closeButton");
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
        WaitUntil("the lanterns hang there, whoever only watches", () =>
            Find<GachaResultView>() is { CurrentResultAnimeState.CurrentValue: ResultAnimeState.ListAnime });
        var skip = Find<GachaResultView>()!.Node.All<CommonTextButton>().First(button => button.Node.IsActive);
        Tap(skip);
        Loop.RunFor(1);
        Assert.Equal(0, Time.Scale);
        Tap((CommonButton)Find<GachaAllSkipConfirmPopup>()!.CloseButtonInput);
        Loop.RunFor(1);
        Assert.Equal(1, Time.Scale);
        Assert.NotEqual(ResultAnimeState.None, Find<GachaResultView>()!.CurrentResultAnimeState.CurrentValue);
    }

    static GachaResultView OpenResult(TutorialStep step, params GachaResultItemDto[] drawn)
    {
        SkipFirstSteps();
        RecordStore.Instance.Change(StatusAPI.GetStatus(), status => status.TutorialStatus = (int)step);
        SceneNavigator.ChangeScene(new GachaResultSceneContext(false, "",
            new(GachaDrawResult.Success, drawn, ItemType.Character, RankUpEffect.Default)));
        WaitUntil("the lanterns come down", () => Find<GachaResultView>() is { CurrentResultAnimeState.CurrentValue: ResultAnimeState.FirstCutAnime });
        return Find<GachaResultView>()!;
    }

    /// <summary>Tamsin, with as many stars as somebody can have, in a lantern that looks like any other.</summary>
    static GachaResultItemDto Surprise() => new()
    {
        GachaId = LanternNight, GachaDetailId = 2101, GachaType = GachaType.Normal, GroupId = 1,
        ItemType = (int)ItemType.Character, ItemId = 1, Rarity = 3, IsRarityUp = true, IsNew = true,
        Character = new CharacterEntity { UniqId = 1, CharacterId = 1, CharacterId1 = 1, SkinName = "Tamsin Reed" },
        PlayableCharacter = new PlayableCharacterEntity { UniqId = 1, Rarity = 3, PieceColor = 4 },
    };

    [Fact]
    public void A_lantern_may_turn_out_better_than_it_looked()
    {
        var show = OpenResult(TutorialStep.Complete, Surprise());
        bool Burns(int stars) => show.Node.All<ResultItemView>().SelectMany(item => item.Node.All<Image>())
            .Any(image => image.Node.IsActive && image.Sprite?.Name == $"draw-{stars}");
        WaitUntil("it hangs there", () => show.CurrentResultAnimeState.CurrentValue == ResultAnimeState.ListAnime);
        Assert.Equal((true, false), (Burns(1), Burns(3)));
        Loop.RunFor(3.2f);
        Assert.Equal((false, true), (Burns(1), Burns(3)));
    }

    [Fact]
    public void The_rarest_speak_before_one_sees_them_and_nobody_is_passed_over()
    {
        var show = OpenResult(TutorialStep.Complete, Surprise(), Surprise());
        WaitUntil("they hang there", () => show.CurrentResultAnimeState.CurrentValue == ResultAnimeState.ListAnime);
        for (var seen = 0; seen < 2; seen++)
        {
            Loop.RunFor(.5f);
            TapAt(new(320, 560));
            WaitUntil("somebody speaks", () => Find<CloseUpTextAreaView>() is not null);
            WaitUntil("one sees who it is", () => Find<CloseUpAreaView>() is not null);
            Loop.RunFor(2);
        }
        TapAt(new(320, 560));
        WaitUntil("both stand together", () => Find<CommonTextButton>("_closeButton") is not null);
    }

    /// <summary>New players draw again as often as they like, so a tap that was meant for the lanterns would throw away what has come.</summary>
    [Theory]
    [InlineData(.2f, 5)]
    [InlineData(.8f, 2)]
    public void Who_taps_through_the_first_recruits_is_heard_only_when_they_have_seen_the_question(float rest, int times)
    {
        var show = OpenResult(TutorialStep.GachaChara, Surprise(), Surprise());
        var finger = new System.Numerics.Vector2(187, 120);
        for (var late = 0; late < times; late += Find<CommonPopup>() is null ? 0 : 1)
        {
            TapAt(finger);
            Loop.RunFor(rest);
        }
        Assert.True(show.IsAlive() && Find<CommonPopup>() is { CloseButtonInput: CommonButton again } && Input.Meets(finger, again.Node));
        Loop.RunFor(1);
        Tap((CommonButton)Find<CommonPopup>()!.YesButtonInput);
        WaitUntil("they come along", () => TutorialStore.Instance.Step.CurrentValue == TutorialStep.GachaCard);
    }

    [Fact]
    public void Somebody_who_joins_by_another_way_is_announced_until_the_player_has_seen_enough()
    {
        Open(LanternNight);
        var popup = AppServices.PopupProvider.Provide<CloseUpAreaPopup>();
        var isClosed = false;
        popup.OnClose.Subscribe(_ => isClosed = true);
        popup.SetUp(Surprise());
        Loop.RunFor(.5f);
        Tap((CommonButton)popup.SkipButtonInput);
        WaitUntil("one sees who it is", () => popup.Node.Below<CloseUpAreaView>() is { Node.IsActive: true });
        // The first tap only hurries, and one right after it is none.
        TapAt(new(320, 560));
        Loop.RunFor(.2f);
        TapAt(new(320, 560));
        Loop.RunFor(1);
        Assert.False(isClosed);
        TapAt(new(320, 560));
        WaitUntil("it closes", () => isClosed);
    }

    [Theory]
    [InlineData(3f, "3%")]
    [InlineData(.75f, "0.75%")]
    [InlineData(1.125f, "1.125%")]
    [InlineData(100f, "100%")]
    [InlineData(.4f, "0.4%")]
    [InlineData(0f, "0%")]
    [InlineData(4.5f, "4,5\u00A0%", Language.French)]
    public void Odds_are_told_exactly(float percent, string text, Language language = Language.English)
    {
        Tables.Language = language;
        Assert.Equal(text, GachaRatePanelView.Format(percent));
    }

    [Fact]
    public void The_odds_that_are_shown_are_those_of_the_draw()
    {
        Open(LanternNight);
        const int Draws = 20_000;
        var detail = GachaAPI.GetDetailsOfGacha(LanternNight)[0];
        var shown = GachaAPI.GetNormalRates(LanternNight).GroupBy(rate => rate.Rarity)
            .ToDictionary(group => group.Key, group => group.Sum(rate => rate.Percent));
        Assert.Equal(100, shown.Values.Sum(), .01f);
        var drawn = GachaAPI.DrawPatterns(Draws, detail.NormalGroupId, 0, 0)
            .CountBy(pattern => RewardLookup.GetRarity((ItemType)pattern.ItemType, pattern.ItemId)).ToDictionary();
        Assert.All(shown, rate => Assert.Equal(rate.Value, drawn[rate.Key] * 100f / Draws, 1.5f));
    }

    [Fact]
    public void The_courier_of_a_full_stamp_card_is_no_luck_of_the_draw()
    {
        Open(LanternNight);
        var odds = GachaAPI.GetFixRates(LanternNight, GachaType.Normal, 0);
        var chosen = odds.First(rate => rate.Rarity == 3) with { Percent = 100, IsOfStampCard = true };
        AppServices.PopupProvider.Provide<GachaDetailPopup>().Setup([], odds, [chosen, .. odds]);
        WaitUntil("the chances are there", () => Find<GachaDetailPopup>()!.Node.All<GachaRateCellView>(inactive: true).Any());
        // The sum of the rarest stands above everything else.
        string[] sums = [.. Find<GachaDetailPopup>()!.Node.All<GachaRatePanelView>(inactive: true)
            .Select(panel => panel.Node.All<Text>(inactive: true).First(text => text.Value.EndsWith('%')).Value)];
        Assert.Equal(sums[0], sums[1]);
    }

    static GachaRateRowDto Part(float percent) => new(ItemType.Parts, 1, 1, percent, "", 1, null, null, null);

    [Fact]
    public void Each_tab_of_chances_begins_at_its_top()
    {
        Open(LanternNight);
        GachaRateRowDto[] many = [.. Enumerable.Repeat(Part(2), 50)];
        AppServices.PopupProvider.Provide<PartsBoxRewardRatioPopup>().Setup(many, many);
        Loop.RunFor(2);
        var list = Find<ScrollArea>()!;
        list.Position = 0;
        Tap(Find<Toggle>("_fixRateTab")!);
        Loop.RunFor(1);
        Assert.Equal((true, 1f), (list.Range.Y > 0, list.Position));
    }

    [Fact]
    public void A_tab_that_is_opened_in_a_hurry_shows_its_own_chances()
    {
        Open(LanternNight);
        var popup = AppServices.PopupProvider.Provide<PartsBoxRewardRatioPopup>();
        popup.Setup([Part(60), Part(40)], [Part(100)]);
        Loop.Step(1 / 60f);
        Tap(Find<Toggle>("_fixRateTab")!);
        Loop.RunFor(1);
        Assert.Single(popup.Node.All<PartsGachaRateCellView>());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(30)]     // taking one's time
    public void A_swipe_turns_the_stamp_card_by_one_page(int frames)
    {
        Open(LanternNight);
        var places = Enumerable.Range(1, 10)
            .Select(number => new GachaStampRewardDto(number, ItemType.Bolt, 0, 1, false, number == 1, false, LanternNight)).ToList();
        AppServices.PopupProvider.Provide<GachaStampPopup>().Setup(
            [.. Enumerable.Range(1, 3).Select(phase => new GachaStampCardDto(false, 1, "", "", "", places, phase, 3, StampPhaseMode.Single))], 1);
        WaitUntil("the card is there", () => Find<GachaStampHorizontalInnerCellView>() is not null);
        Loop.RunFor(1);
        var pages = new List<int>();
        Find<GachaStampHorizontalScrollerController>()!.CurrentCellIndexAndPhase.Subscribe(shown => pages.Add(shown.Page));
        Swipe(-150);
        Swipe(-150);
        Swipe(150);
        Assert.Equal([1, 2, 1], pages);
        Assert.Equal(576, Find<GachaStampHorizontalScrollerController>()!.Node.Below<RecyclingList>()!.Position, 1f);

        void Swipe(float way)
        {
            var start = new System.Numerics.Vector2(320, 560);
            Input.PressAt(0, start);
            Loop.Step(1 / 60f);
            for (var frame = 1; frame <= 2 * frames; frame++)
            {
                Input.MoveTo(0, start with { X = start.X + way * frame / (2 * frames) });
                Loop.Step(1 / 60f);
            }
            Input.ReleaseAt(0, start with { X = start.X + way });
            Loop.RunFor(1);
        }
    }

    [Fact]
    public void Only_the_steps_behind_the_player_are_grey_wherever_the_list_has_been()
    {
        const int lamplighter = 3102;
        Clock.Set("2027-4-20 12:00:00");
        SkipFirstSteps();
        GachaStepupAPI.AddStepup(lamplighter);
        GachaStepupAPI.AdvanceStep(lamplighter);
        Open(lamplighter);
        WaitUntil("the list has come to rest", () => Find<GachaTopStepupBannerListController>()?.Node.Below<RecyclingList>() is { Scroll.Enabled: true });
        var list = Find<GachaTopStepupBannerListController>()!.Node.Below<RecyclingList>()!;
        foreach (var place in new[] { 0, list.ScrollSize, 0, list.ScrollSize })
        {
            list.Position = place;
            Loop.RunFor(.1f);
            Assert.All(list.VisibleCells, step =>
                Assert.Equal(step.Index > 0, step.Node.Below<Image>(isMeant: image => image.Node.Name == "step")!.Color.Red == 1));
        }
    }
}
