/*
 * Plays the workshop, where bike parts are drawn, fitted, upgraded and broken down, mostly by
 * tapping the real buttons. Enter and EnterWithPart prepare the player and open the scene,
 * WaitForWorkshop lets it settle, and FollowArrow carries out one step of a guided lesson. The
 * tests then compare what the screen did with the stores and records behind it. These are shared
 * singletons, so parts, coins and altered master data have to be in place before the scene or
 * store that uses them is opened.
 */
using System.Numerics;
using Ostra.InGame;
using Ostra.InGame.UI;
using Ostra.InGame.View;
using Ostra.OutGame.SkillDeck;
using Ostra.OutGame.Stage;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class WorkshopTests : GameTest
{
    static SkillDeckStore Store => SkillDeckStore.Instance;

    /// <summary>Enters the workshop with the team rank that it requires.</summary>
    static void Enter()
    {
        SkipFirstSteps();
        DeckRankAPI.MarkReceived(3);
        SceneNavigator.ChangeScene(new SkillDeckSceneContext());
        WaitForWorkshop();
    }

    static void WaitForWorkshop()
    {
        // The view can be found before the scene has come to rest, so two more seconds pass before
        // anything is tapped.
        WaitUntil("the workshop is there", () => Find<SkillDeckUiView>() is not null);
        Loop.RunFor(2);
    }

    /// <summary>Waits for a tutorial arrow, and taps the button that it points at.</summary>
    static void FollowArrow(string button)
    {
        Popup<TutorialArrowPopup>();
        // The caller names the button. The first one of that name in the active scene is tapped
        // once an arrow is open.
        var corners = Scenes.Active.Roots.SelectMany(root => root.All<CommonButton>()).First(found => found.Name == button);
        Tap(corners);
        Loop.RunFor(1);
    }

    /// <summary>The way back would lead to the missions, and the lesson would have no end.</summary>
    [Fact]
    public void The_workshop_tutorial_goes_on_even_if_the_player_comes_from_a_mission()
    {
        Enter();
        SkipLessons(TutorialType.SkillDeckTutorial, TutorialType.SkillDeckTutorialGacha);
        // Visiting the missions first makes them the scene that the bin is entered from. The back
        // button still has to end in the workshop.
        SceneNavigator.ChangeScene(new MissionSceneContext(MissionCategory.Main, 0));
        ReachScene(SceneNames.OutGameMission);
        Loop.RunFor(1);
        SceneNavigator.ChangeScene(new SkillDeckPartsGachaSceneContext(0));
        WaitUntil("the bin is there", () => Find<SkillDeckPartsGachaTopMainView>() is not null);
        FollowArrow("_backButton");
        WaitForWorkshop();
    }

    [Fact]
    public void A_new_tuner_is_led_from_the_first_draw_to_a_bike_with_the_best_parts()
    {
        Enter();
        Popup<TutorialSlidePopup>();
        GoOn();
        Loop.RunFor(2);
        FollowArrow("_partsGachaButton");
        WaitUntil("the bin is there", () => Find<SkillDeckPartsGachaTopMainView>() is not null);
        Loop.RunFor(2);
        FollowArrow("_playMultipleGachaButton");
        Popup<SkillDeckPartsGachaPlayConfirmPopup>();
        Tap(Find<SkillDeckPartsGachaPlayConfirmPopup>()!.PlayButton);
        WaitUntil("the drawn parts are shown", () => Find<SkillDeckPartsGachaResultMainView>() is not null);
        Loop.RunFor(2.2f);
        Loop.RunFor(5);
        FollowArrow("_closeButton");
        WaitUntil("the bin is there", () => Find<SkillDeckPartsGachaTopMainView>() is not null);
        Loop.RunFor(2);
        FollowArrow("_backButton");
        WaitForWorkshop();
        Assert.Equal(10, Store.OwnedParts.CurrentValue.Count);
        // Taken before any part is fitted, as the base for the sum below: a team of 1,000 with
        // parts worth 150 has to show 1,150.
        var team = DeckStore.CurrentDeckPower();
        FollowArrow("_autoBuildButton");
        Popup<CommonPopup>();
        Tap(Find<CommonPopup>()!.YesButton);
        Loop.RunFor(2);
        // The loop's last clause also runs a second after each tap, so the second tap meets the
        // next page and the check below finds the message closed.
        for (var page = 0; page < 2; page++, Loop.RunFor(1)) TapAt(new(320, 300));
        Assert.Null(Find<TutorialMessagePopup>());
        // Checks only the types that were drawn. Power is compared instead of the part itself,
        // because two parts may tie: of 10, 30 and 30 either of the last two will do.
        foreach (var type in Store.OwnedParts.CurrentValue.GroupBy(part => part.PartsType))
            Assert.Equal(type.Max(part => part.Power), Store.Deck.Parts[type.Key]!.Power);
        Assert.Equal(team + Store.Deck.TotalPower(), DeckStore.CurrentDeckPower());

        // An upgrade shows at once. Scrapping all parts keeps those that are fitted or rare.
        InventoryStore.Instance.Add(RewardEntryFactory.CreateAll([new ItemAmount(ItemType.PartsExpUp, 50)], new(RewardRoute.Trade)), false);
        StatusAPI.AddOstraCoin(10_000);
        // The coins were added through StatusAPI, so the wallet store is refreshed before the
        // screen relies on it.
        CurrencyWalletStore.Instance.RefreshOstraCoin();
        // OfType also drops slots without a part.
        var part = Store.Deck.Parts.Values.OfType<SkillDeckPart>().First();
        // The price is read before the upgrade, while the part still has its old level. The
        // expected level of 2 below means that it starts at 1.
        var coins = StatusAPI.GetOstraCoin() - part.NeedOstraCoin;
        var power = Store.Deck.TotalPower();
        // Finds the cell of the part by its place: the position in SortedParts is counted along
        // the active cells, highest row first and from left to right. Rounding Y keeps a row
        // together, as 99.9 and 100.1 both become 100. ElementAt throws if the part has no active
        // cell.
        Tap(Find<SkillDeckListController>()!.Node.All<SkillDeckListRowCellView>().Where(cell => cell.Node.IsActive)
            .OrderByDescending(cell => MathF.Round(cell.Place.Position.Y)).ThenBy(cell => cell.Place.Position.X).ElementAt(Store.SortedParts().IndexOf(part)));
        Loop.RunFor(1);
        Tap<CommonButton>("_upgradeButton");
        Loop.RunFor(1);
        Assert.Equal((2, coins), (part.Level, StatusAPI.GetOstraCoin()));
        Assert.True(Store.Deck.TotalPower() > power);
        Tap<CommonButton>("_closeButton");
        Loop.RunFor(1);
        // ToList fixes the expectation before anything is scrapped, since a lazy query would read
        // the parts afterwards. Fitted parts stay, as do those above Star2, and the comparison
        // below also demands the same order.
        var kept = Store.OwnedParts.CurrentValue.Where(owned => owned.IsEquipped || owned.Rarity > SkillDeckPartsRarity.Star2)
            .Select(owned => (owned.PartsType, owned.PrimaryIndex)).ToList();
        Tap<CommonButton>("_bulkBreakButton");
        Popup<PartsBreakConfirmPopup>();
        Tap<CommonButton>("_yesButton");
        Loop.RunFor(1);
        Assert.Equal(kept, Store.OwnedParts.CurrentValue.Select(owned => (owned.PartsType, owned.PrimaryIndex)));
        Assert.True(InventoryStore.GetCount(ItemType.Bolt) > 0);

        // After the restart the parts have to come from storage, not from the store's memory. With
        // None as the type, the count isn't limited to one type.
        Restart();
        SkipFirstSteps();
        Assert.Equal(kept.Count, SkillDeckPartAPI.GetParts(SkillDeckPartsType.None).Count);
    }

    /// <summary>A burst surrounds each part of the highest rarity. Here, all are.</summary>
    [Fact]
    public void Each_drawn_part_can_be_held_anywhere_to_see_its_details()
    {
        Enter();
        SkipLessons();
        // Makes each pattern yield a Star5 tire, so chance has no say in how many bursts there
        // are. This precedes the store's Initialize and the draw.
        foreach (var pattern in PartsGachaMasterAPI.GetPatterns())
            pattern.ItemId = SkillDeckConverter.MakePartsId(SkillDeckPartsType.Tire, SkillDeckPartsRarity.Star5);
        InventoryStore.Instance.Add(RewardEntryFactory.CreateAll([new ItemAmount(ItemType.Bolt, 5000)], new(RewardRoute.Trade)), false);
        SkillDeckPartsGachaStore.Instance.Initialize();
        var ten = SkillDeckPartsGachaStore.Instance.PartsGacha.CurrentValue!.Buttons[^1];
        // Runs the loop until the draw has finished, so the result exists when its scene opens.
        Loop.Run(EventBus.Instance.PublishAsync(new SkillDeckPlayPartsGachaAction(ten.GachaId, ten.GachaDetailId, ten.Count)));
        SceneNavigator.ChangeScene(new SkillDeckPartsGachaResultSceneContext());
        // The skip button goes away when the parts have landed. The view alone would be found too
        // early.
        WaitUntil("all parts have landed", () => Find<SkillDeckPartsGachaResultMainView>() is not null && Find<CommonButton>("_skipButton") is null);
        var parts = Scenes.Active.Roots.SelectMany(root => root.All<SkillDeckThumbView>()).Where(part => part.Node.IsActive).ToArray();
        Assert.Equal(10, parts.Length);
        // Tests four points of each button, a tenth of its size in from the corners, as new(.1f)
        // sets both coordinates. The hit has to reach the button itself, so anything lying over it
        // and catching the touch would fail.
        foreach (var part in parts)
            foreach (var corner in new Vector2[] { new(.1f), new(.1f, .9f), new(.9f, .1f), new(.9f) })
                Assert.True(Input.HitsNode(part.Button.Box.PointOnScreen(corner), part.Button.Node));
    }

    /// <summary>Enters the workshop as a player who knows it and owns one part.</summary>
    /// <param name="skill">The effect of its only skill.</param>
    static void EnterWithPart(int skill)
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        SkipLessons();
        // The part is added before Enter, so the workshop already opens with it.
        SkillDeckPartAPI.AddParts([new PlayerSkillDeckPartRecord
        {
            PartsType = (int)SkillDeckPartsType.Tire, Rarity = 1, Level = 1, PartsPowerId = 10, SkillSlot1 = skill, CreatedAt = "",
        }], new(RewardRoute.Trade));
        Enter();
    }

    [Fact]
    public void A_favourite_part_cannot_be_broken_down()
    {
        EnterWithPart(70011);
        // The player owns a single part, so the first active cell is that one.
        Tap(Find<SkillDeckListController>()!.Node.All<SkillDeckListRowCellView>().First(cell => cell.Node.IsActive));
        var part = Popup<PartsDetailPopup>();
        Tap<Toggle>("_favoriteToggle");
        Assert.True(SkillDeckPartAPI.GetParts(SkillDeckPartsType.None)[0].IsFavorite);
        Assert.False(Find<CommonTextButton>("_breakButton")!.GetInteractable());
        // The second tap takes the mark away again, which has to make the break button usable.
        Tap<Toggle>("_favoriteToggle");
        Tap<CommonTextButton>("_breakButton");
        Popup<PartsBreakConfirmPopup>();
        Tap((Component)Find<PartsBreakConfirmPopup>()!.YesButtonInput!);
        // Both have to happen: the detail popup closes and the store runs out of parts.
        WaitUntil("it is broken down", () => !part.IsAlive() && !Store.HasParts);
        Assert.True(InventoryStore.GetCount(ItemType.Bolt) > 0);
    }

    [Fact]
    public void Couriers_start_with_their_skills_by_a_part_of_the_bike_and_by_an_ad()
    {
        EnterWithPart(70255);
        EventBus.Instance.Publish(new SkillDeckRecommendAction());
        foreach (var chance in DataContainers.Instance.Ingame.BoosterProbabilityList!) chance.Weight = 100;
        // Not awaited, because the popup that opens on the way into the stage has to be answered
        // by the taps below.
        _ = StageGate.EnterAsync(new(StageType.Normal, 1005), "");
        Popup<BoosterPopup>();
        // One skill piece is there before the ad is watched. The ad has to add the second, which
        // is awaited below before the first move.
        Assert.Equal(1, Skills());
        Tap<CommonButton>("_rewardAdButton");
        WaitUntil("the bike is shown", () => Find<SkillDeckCutInView>() is not null);
        WaitUntil("the first move can be made", () => BoardModel.Instance.IsInputEnabled && Skills() == 2);

        static int Skills() => BoardModel.Instance.Pieces.Count(piece => piece is SkillPieceModel);
    }
}
