/*
 * Plays the tutorial outside battles through the headless game. Each test skips the first steps,
 * writes a TutorialStatus straight into the stored status record and opens a scene, so the guide
 * starts in the middle. From there the conditions given to WaitUntil do double duty: they are
 * polled until a popup or scene appears, and some of them also tap or publish to move the guide
 * on. The status therefore has to be written before the scene is opened.
 */
using Ostra.InGame;
using Ostra.OutGame.Map;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class TutorialTests : GameTest
{
    [Theory]
    [InlineData(TutorialStep.GachaChara, SceneNames.OutGameGachaTop)]
    [InlineData(TutorialStep.Deck, SceneNames.OutGameCharacterTop)]
    public void After_the_first_stages_the_footer_leads_to_the_next_tutorial(TutorialStep step, string scene)
    {
        SkipFirstSteps();
        RecordStore.Instance.Change(StatusAPI.GetStatus(), status => status.TutorialStatus = (int)step);
        // Open only the footer. The map would publish the action below automatically.
        SceneNavigator.OpenSubScene(new FooterSceneContext(SceneNames.OutGameTutorialMap, "Show"));

        WaitUntil("an arrow points at the tab", () =>
        {
            // Published on each poll, because this scene has no map to do it. A message may come
            // before the arrow, and the tap on it lets the next polls get further.
            EventBus.Instance.Publish(new TutorialMapReadyAction());
            if (Find<BasePopup>() is TutorialMessagePopup) TapAt(new(320, 700));
            return Find<BasePopup>() is TutorialArrowPopup;
        });
        Loop.RunFor(1);
        Tap(Find<TutorialArrowPopup>()!.Node.Below<CommonButton>()!);
        ReachScene(scene);
    }

    [Fact]
    public void The_message_after_the_first_stage_is_shown_even_if_the_game_was_closed_before_that()
    {
        SkipFirstSteps();
        RecordStore.Instance.Change(StatusAPI.GetStatus(), status => status.TutorialStatus = (int)TutorialStep.TutorialStage);
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        MapAPI.SetStartStoryShown(101, true);
        StageAPI.ClearStage(1001, (int)ScoreRank.A, 12_000);
        StatusMapAPI.SetFirstClearNormalStage(CountryType.Japan, true);
        SceneNavigator.ChangeScene(new MapSceneContext(1001, StageCleared: true), SceneNames.OutGameTutorialMap);
        WaitUntil("the map is drawn", () => Find<MapFieldView>()?.MapView is not null);
        // Restarts as soon as the map view exists, without waiting for the message. The second
        // visit gets no StageCleared context, so the message has to come from what was stored.
        Restart();
        Scenes.Load(SceneNames.OutGameTutorialMap);
        WaitUntil("the message is shown", () => Find<TutorialMessagePopup>() is not null);
    }

    /// <summary>The button may cost something.</summary>
    [Fact]
    public void Escape_and_Enter_do_not_press_the_button_that_an_arrow_points_at()
    {
        SkipFirstSteps();
        RecordStore.Instance.Change(StatusAPI.GetStatus(), status => status.TutorialStatus = (int)TutorialStep.GachaChara);
        Scenes.Load(SceneNames.OutGameTutorialMap);
        var frame = 0;
        WaitUntil("an arrow points at the tab", () =>
        {
            if (Find<TutorialArrowPopup>()?.Node.Below<CommonButton>() is not null) return true;
            // Goes on only at each 36th poll without an arrow (frame 35, 71 and so on), which
            // gives popups time to open and close between two inputs.
            if (frame++ % 36 == 35) GoOn();
            return false;
        });
        Loop.RunFor(1);
        Press(Key.Escape);
        Press(Key.Enter);
        Assert.NotNull(Find<TutorialArrowPopup>());
        Assert.Equal(SceneNames.OutGameTutorialMap, Scenes.Active.Name);
    }

    [Fact]
    public void The_tutorial_recruits_couriers_and_puts_them_into_the_team()
    {
        SkipFirstSteps();
        RecordStore.Instance.Change(StatusAPI.GetStatus(), status => status.TutorialStatus = (int)TutorialStep.GachaChara);
        var couriers = CharacterAPI.GetAll().Count;
        var keepsakes = SupportCardAPI.GetAll().Count;
        Scenes.Load(SceneNames.OutGameTutorialMap);

        var frame = 0;
        WaitUntil("the guide has led to the map", () =>
        {
            // On 35 of 36 polls this only looks for the map. The remaining one acts: a draw scene
            // without a popup needs a tap on the screen, anything else is answered by GoOn.
            if (frame++ % 36 != 35) return Scenes.IsLoaded(SceneNames.OutGameMap);
            var isDraw = Scenes.IsLoaded(SceneNames.OutGameGacha) || Scenes.IsLoaded(SceneNames.OutGameGachaResult);
            if (isDraw && !PopupProvider.Instance.HasPopup) TapAt(new(320, 560));
            else GoOn();
            return false;
        });
        Assert.True(CharacterAPI.GetAll().Count > couriers);
        Assert.True(SupportCardAPI.GetAll().Count > keepsakes);
        Assert.Equal(TutorialStep.Complete, (TutorialStep)StatusAPI.GetTutorialStatus());
        Assert.InRange(DeckAPI.GetCurrentDeck().Count(slot => slot.ChracterSlot > 0), 2, 6);
    }
}
