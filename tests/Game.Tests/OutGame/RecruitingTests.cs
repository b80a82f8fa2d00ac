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
    public void A_draw_of_ten_is_paid_once_and_its_results_are_kept_and_shown()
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
        WaitUntil("all results are shown", () => Find<GachaResultView>() is { CurrentResultAnimeState.CurrentValue: ResultAnimeState.ListAnime });
        Loop.RunFor(2);
        Assert.Equal(10, Find<GachaResultView>()!.Node.All<RewardThumbView>().Length);
        Assert.Empty(UnfinishedDraws.TakeRestored());
        // What is left doesn't pay for another ten.
        Assert.False(Find<CommonTextButton>("again") is { Node.IsActive: true });
        Tap<CommonTextButton>("_closeButton");
        WaitUntil("the player is back where the draw was made", () => Find<GachaTopRootView>() is not null);
    }

    [Fact]
    public void A_draw_can_be_repeated_from_its_results()
    {
        Open(LanternNight);
        Loop.Run(Gems.GiveAsync(2 * Price));
        EventBus.Instance.Publish(new PlayGachaAction(LanternNight, 2102));
        WaitUntil("the film runs", () => Scenes.IsLoaded(SceneNames.OutGameGacha));
        Tap<CommonButton>("_skipButton");
        Loop.RunFor(1);
        Tap((CommonButton)Find<GachaAllSkipConfirmPopup>()!.YesButtonInput);
        WaitUntil("all results are shown", () => Find<GachaResultView>() is { CurrentResultAnimeState.CurrentValue: ResultAnimeState.ListAnime });
        Loop.RunFor(2);
        Tap<CommonTextButton>("again");
        Loop.RunFor(1);
        Tap(Find<GachaPlayConfirmPopup>()!.PlayButton);
        WaitUntil("the film runs again", () => Scenes.IsLoaded(SceneNames.OutGameGacha));
        Assert.Equal(0, GameApi.Instance.FreeCoin.CurrentValue);
    }

    [Fact]
    public void Players_with_too_few_gems_are_offered_more_instead_of_a_draw()
    {
        Open(LanternNight);
        Tap(Find<GachaPlayButton>()!);
        Loop.RunFor(1);
        var popup = Find<GachaPlayConfirmPopup>()!;
        Assert.False(popup.PlayButton.Node.IsActive);
        Assert.True(((CommonButton)popup.PurchaseDiaButtonInput).Node.IsActive);
    }

    [Theory]
    [InlineData(34, false)]
    [InlineData(11, true)]
    public void The_free_draw_of_the_day_can_be_made_once(int gachaId, bool hasPass)
    {
        Clock.Set("2027-3-28 12:00:00");
        Restart();
        Open(gachaId);
        if (hasPass)
        {
            VipPassStore.Instance.Activate((int)VipPassType.Platinum, silent: true);
            // Otherwise, the courier for the stamp card would have to be chosen first.
            foreach (var card in GachaStampSelectFixAPI.GetAll().ToArray()) GachaStampSelectFixAPI.SetSelection(card.GachaStampId, card.GachaDetailId, 1);
            Scenes.Load(SceneNames.OutGameMap);
            WaitForMap();
            Open(gachaId);
        }
        Tap(FreeDraw()!);
        var popup = Popup<GachaFreePlayConfirmPopup>();
        Tap(hasPass ? popup.PlayButtonPlatinumPass : popup.PlayButton);
        WaitUntil("the film runs", () => Scenes.IsLoaded(SceneNames.OutGameGacha));
        Assert.Single(GachaTopStore.Instance.LastPlayResult!.Items);
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        Open(gachaId);
        Assert.Null(FreeDraw());

        // As long as there is one, it is the only draw.
        static GachaPlayButton? FreeDraw() => Find<GachaPlayButtonAreaView>()!.Node.All<GachaPlayButton>().ToArray() is [var only] ? only : null;
    }

    [Fact]
    public void The_animation_of_a_draw_continues_automatically_and_pauses_only_for_the_skip_question()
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
        WaitUntil("all lanterns are shown without a tap", () =>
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

    /// <summary>A courier of the highest rarity, in a lantern that looks like a common one.</summary>
    static GachaResultItemDto Surprise() => new()
    {
        GachaId = LanternNight, GachaDetailId = 2101, GachaType = GachaType.Normal, GroupId = 1,
        ItemType = (int)ItemType.Character, ItemId = 1, Rarity = 3, IsRarityUp = true, IsNew = true,
        Character = new CharacterEntity { UniqId = 1, CharacterId = 1, CharacterId1 = 1, SkinName = "Tamsin Reed" },
        PlayableCharacter = new PlayableCharacterEntity { UniqId = 1, Rarity = 3, PieceColor = 4 },
    };

    [Fact]
    public void A_lantern_can_reveal_a_higher_rarity_than_it_showed()
    {
        var show = OpenResult(TutorialStep.Complete, Surprise());
        bool Burns(int stars) => show.Node.All<ResultItemView>().SelectMany(item => item.Node.All<Image>())
            .Any(image => image.Node.IsActive && image.Sprite?.Name == $"draw-{stars}");
        WaitUntil("the lantern is shown", () => show.CurrentResultAnimeState.CurrentValue == ResultAnimeState.ListAnime);
        Assert.Equal((true, false), (Burns(1), Burns(3)));
        Loop.RunFor(3.2f);
        Assert.Equal((false, true), (Burns(1), Burns(3)));
    }

    [Fact]
    public void Each_of_the_rarest_couriers_speaks_before_being_shown()
    {
        var show = OpenResult(TutorialStep.Complete, Surprise(), Surprise());
        WaitUntil("the lanterns are shown", () => show.CurrentResultAnimeState.CurrentValue == ResultAnimeState.ListAnime);
        for (var seen = 0; seen < 2; seen++)
        {
            Loop.RunFor(.5f);
            TapAt(new(320, 560));
            WaitUntil("somebody speaks", () => Find<CloseUpTextAreaView>() is not null);
            WaitUntil("the courier is shown", () => Find<CloseUpAreaView>() is not null);
            Loop.RunFor(2);
        }
        TapAt(new(320, 560));
        WaitUntil("both couriers are shown together", () => Find<CommonTextButton>("_closeButton") is not null);
    }

    /// <summary>New players draw again as often as they like, so a tap that was meant for the lanterns would throw away what has come.</summary>
    [Theory]
    [InlineData(.2f, 5)]
    [InlineData(.8f, 2)]
    public void Fast_taps_through_the_first_draw_do_not_answer_the_question_after_it(float rest, int times)
    {
        var show = OpenResult(TutorialStep.GachaChara, Surprise(), Surprise());
        var finger = new System.Numerics.Vector2(187, 120);
        for (var late = 0; late < times; late += Find<CommonPopup>() is null ? 0 : 1)
        {
            TapAt(finger);
            Loop.RunFor(rest);
        }
        Assert.True(show.IsAlive() && Find<CommonPopup>() is { CloseButtonInput: CommonButton again } && Input.HitsNode(finger, again.Node));
        Loop.RunFor(1);
        Tap((CommonButton)Find<CommonPopup>()!.YesButtonInput);
        WaitUntil("the tutorial goes on", () => TutorialStore.Instance.Step.CurrentValue == TutorialStep.GachaCard);
    }

    [Fact]
    public void A_slow_machine_takes_the_answer_after_the_first_draw_as_soon_as_a_fast_one()
    {
        OpenResult(TutorialStep.GachaChara, Surprise());
        WaitUntil("the question is there", () =>
        {
            TapAt(new(187, 120));
            return Find<CommonPopup>() is not null;
        });
        for (var frame = 0; frame < 12; frame++) Loop.Step(.1f);
        Tap((CommonButton)Find<CommonPopup>()!.YesButtonInput);
        WaitUntil("the tutorial goes on", () => TutorialStore.Instance.Step.CurrentValue == TutorialStep.GachaCard);
    }

    [Fact]
    public void The_popup_that_presents_a_courier_ignores_a_tap_right_after_the_first()
    {
        Open(LanternNight);
        var popup = AppServices.PopupProvider.Provide<CloseUpAreaPopup>();
        var isClosed = false;
        popup.OnClose.Subscribe(_ => isClosed = true);
        popup.SetUp(Surprise());
        Loop.RunFor(.5f);
        Tap((CommonButton)popup.SkipButtonInput);
        WaitUntil("the courier is shown", () => popup.Node.Below<CloseUpAreaView>() is { Node.IsActive: true });
        Assert.NotNull(Find<RawImage>("_characterView")?.Texture);
        // The first tap only skips the animation, and one right after it is ignored.
        TapAt(new(320, 560));
        Loop.RunFor(.2f);
        TapAt(new(320, 560));
        Loop.RunFor(1);
        Assert.False(isClosed);
        TapAt(new(320, 560));
        WaitUntil("the popup closes", () => isClosed);
    }

    [Theory]
    [InlineData(3f, "3%")]
    [InlineData(.75f, "0.75%")]
    [InlineData(1.125f, "1.125%")]
    [InlineData(100f, "100%")]
    [InlineData(.4f, "0.4%")]
    [InlineData(0f, "0%")]
    [InlineData(4.5f, "4,5\u00A0%", Language.French)]
    public void Odds_are_formatted_exactly(float percent, string text, Language language = Language.English)
    {
        TextTables.Language = language;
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
    public void The_courier_of_a_stamp_card_does_not_count_towards_the_displayed_rates()
    {
        Open(LanternNight);
        var odds = GachaAPI.GetFixRates(LanternNight, GachaType.Normal, 0);
        var chosen = odds.First(rate => rate.Rarity == 3) with { Percent = 100, IsOfStampCard = true };
        AppServices.PopupProvider.Provide<GachaDetailPopup>().Setup([], odds, [chosen, .. odds]);
        WaitUntil("the chances are there", () => Find<GachaDetailPopup>()!.Node.All<GachaRateCellView>(inactive: true).Any());
        // The first line is the total of the rarest couriers.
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
        // The part, and all parts with its number of stars.
        Assert.Equal(2, popup.Node.All<Text>().Count(text => text.Value == "100%"));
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
    public void Only_completed_steps_are_grey_even_after_scrolling()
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
