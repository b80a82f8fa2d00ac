/*
 * Plays the deck screens in a headless game and checks what ends up in the stored decks: a saved
 * choice, the return from an awakening, a raid's teams and the deck tutorial. Enter brings the
 * game to a deck scene, and TapNewest presses a button by name and lets the game react. The steps
 * depend on game time, so a tap is followed by a run of the loop or a wait for a condition before
 * the result is read.
 */
using Ostra.OutGame.Character;
using Ostra.OutGame.Deck;
using Ostra.OutGame.UI;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class DeckTests : GameTest
{
    /// <summary>
    /// Returns with a deck scene open and its slots present. The order matters: the map is loaded
    /// first for its data, and the tutorial step is stored before the wanted scene loads, so that
    /// this scene starts with it.
    /// </summary>
    static void Enter(string scene, TutorialStep step = TutorialStep.Complete)
    {
        SkipFirstSteps();
        // The master data comes with the first scene.
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        // In the tutorial, Tamsin stays alone: with more couriers the team's rank could rise, and its popup would come in between.
        if (step == TutorialStep.Complete)
            foreach (var courier in DataContainers.Instance.Outgame.PlayableCharacterList!) CharacterAPI.AddNew(courier.UniqId);
        RecordStore.Instance.Change(StatusAPI.GetStatus(), status => status.TutorialStatus = (int)step);
        Scenes.Load(scene);
        WaitUntil("the decks are there", () => Find<CharacterSlotView>() is not null);
        Loop.RunFor(1);
    }

    /// <summary>
    /// The second of game time lets the popup or scene behind the button appear before the caller
    /// searches for it.
    /// </summary>
    static void TapNewest(string button)
    {
        Tap<CommonButton>(button);
        Loop.RunFor(1);
    }

    [Fact]
    public void A_courier_who_was_chosen_and_saved_is_still_in_the_deck_after_a_restart()
    {
        Enter(SceneNames.OutGameDeck);
        TapNewest("_charaNotSetButton");
        Tap(Find<InventoryListController>()!.GetCells()[3]);
        var popup = Find<InventoryListPopup>()!;
        // Read while the popup is still open, because the confirmation below ends the selection.
        var courier = popup.SelectedUniqId;
        Assert.NotEqual(0, courier);
        Tap((Component)popup.YesButtonInput);
        Loop.RunFor(1);
        // Confirming the popup changes the team on screen but not the stored rows. Those follow
        // with the deck's own yes button.
        Assert.DoesNotContain(DeckAPI.GetAll(), row => row.ChracterSlot == courier);

        Tap(Find<DeckUIView>()!.Node.All<CommonButton>().First(button => button.Node.Name == "_yesButton"));
        WaitUntil("the deck is saved", () => DeckAPI.GetAll().Any(row => row.ChracterSlot == courier));
        // Both sides are compared in order, team by team: the summed power of a team's places,
        // with digit grouping and no decimals, must be the text of its total.
        Assert.Equal(DeckStore.Instance.Decks.CurrentValue.GroupBy(place => place.DeckId).Select(team => $"{team.Sum(place => place.Power):N0}"),
            SceneSearch.All<DeckContentView>().Select(team => team.Node.All<Text>().Single(text => text.Node.Name == "_totalPower").Value));
        Restart();
        SkipFirstSteps();
        // Single also fails if the courier was stored in two places.
        Assert.Equal(2, DeckAPI.GetAll().Single(row => row.ChracterSlot == courier).DeckSlotNumber);
    }

    [Fact]
    public void Leaving_a_changed_team_for_an_awakening_asks_first_and_returns_to_that_team()
    {
        Enter(SceneNames.OutGameDeck);
        var before = Find<CharacterSlotView>();
        SceneNavigator.ChangeScene(new DeckSceneContext(1, null, null, ""));
        // The same scene is opened again, so a slot view alone proves nothing. It has to be a
        // different object from the one seen before.
        WaitUntil("the decks are opened again", () => Find<CharacterSlotView>() is { } now && now != before && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        Tap<Button>("next");
        Loop.RunFor(1);
        // Changes team 2 through the event bus instead of by taps and leaves it unsaved, which is
        // what makes the game ask later.
        EventBus.Instance.Publish(new RecommendDeckAction(2, []));
        EventBus.Instance.Publish(new ApplyDeckEditAction());
        ItemDetails.ShowOwned(ItemType.Character, 1);
        WaitUntil("the courier's page is there", () => Find<CharacterDetailUIView>() is not null);
        Loop.RunFor(1);
        TapNewest("_customButton");
        TapNewest("_lockButton");
        Tap((Component)Find<CommonPopup>()!.YesButtonInput);
        Loop.RunFor(2);
        // The first yes doesn't leave the decks yet. A second popup asks about the unsaved team,
        // and its yes leads on to the awakening.
        Assert.Equal(SceneNames.OutGameDeck, Scenes.Active.Name);
        Tap((Component)Find<CommonPopup>()!.YesButtonInput);
        ReachScene(SceneNames.OutGameCharacterAwakeningDetail);
        Loop.RunFor(2);
        TapNewest("_backButton");
        WaitUntil("the decks are there again", () => Find<CharacterSlotView>() is not null);
        // The scene was opened with team 1, so a 2 here shows that the team last looked at was
        // remembered.
        Assert.Equal(2, Find<DeckSlideBoxAreaView>()!.CurrentDeckId);
    }

    [Fact]
    public void No_courier_is_in_two_teams_of_a_raid()
    {
        Enter(SceneNames.OutGameTeamDeck);
        TapNewest("_recommendButton");
        Tap((Component)Find<CommonPopup>()!.YesButtonInput);
        Loop.RunFor(1);
        Tap(Find<TeamDeckUIView>()!.Node.All<CommonButton>().First(button => button.Node.Name == "_yesButton"));
        WaitUntil("the teams are saved", () => RaidDeckAPI.AllDecksHaveCharacter());
        // Empty places hold no positive id and are left out, or several of them would count as
        // duplicates. Riders 4, 7, 7 would give 2 distinct against 3 and fail.
        var riders = RaidDeckAPI.GetAll().Select(row => row.CharacterSlot).Where(id => id > 0).ToList();
        Assert.Equal(riders.Distinct().Count(), riders.Count);
    }

    [Fact]
    public void The_first_steps_end_with_a_team_that_the_player_is_shown_how_to_pick()
    {
        Enter(SceneNames.OutGameDeck, TutorialStep.Deck);
        TapNewest("_skipAllButton");
        // An arrow each: pick the best, yes, save, read that it is saved.
        TutorialArrowPopup? last = null;
        for (var step = 0; step < 4; step++)
        {
            // The former arrow may still be there after its tap, so the wait asks for another one
            // that already has a button beneath it.
            WaitUntil($"arrow {step} points", () => Find<TutorialArrowPopup>() is { } arrow && arrow != last && arrow.Node.Below<CommonButton>() is not null);
            Loop.RunFor(.5f);
            last = Find<TutorialArrowPopup>()!;
            Tap(last.Node.Below<CommonButton>()!);
        }
        WaitUntil("the last words are spoken", () =>
            TutorialStore.Instance.Step.CurrentValue == TutorialStep.Complete && Find<TutorialMessagePopup>() is not null);
        TapNewest("_skipAllButton");
        Tap(Find<TutorialArrowPopup>()!.Node.Below<CommonButton>()!);
        ReachScene(SceneNames.OutGameMap);
    }
}
