using Ostra.OutGame.Event;
using Ostra.OutGame.Map;
using Ostra.OutGame.Stage;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>The deck editor, opened from the details of a stage, leads back to them.</summary>
[Trait("Kind", "sweep")]
public sealed class StageTeamTests : GameTest
{
    public enum Way { Road, Course, Series, TownRun, NightRide }

    public static IEnumerable<TheoryDataRow<Way>> Ways => Enum.GetValues<Way>().Select(way => new TheoryDataRow<Way>(way));

    [Theory]
    [MemberData(nameof(Ways))]
    public void The_deck_editor_returns_to_its_stage_with_the_same_team_selected(Way way)
    {
        SkipFirstSteps();
        SkipLessons();
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        CharacterAPI.AddNew(2);
        RecordStore.Instance.Change(DeckAPI.GetAll().First(slot => slot is { DeckId: 2, DeckSlotNumber: 1 }), slot => slot.ChracterSlot = 2);
        OpenStage(way);
        var stage = TitleOf(Page!);
        Tap<Button>("next");
        Loop.RunFor(1);
        Assert.Equal(2, Page!.Node.Below<StageDetailDeckSlideBoxAreaView>()!.DeckId);

        Tap<CommonButton>("_editDeckButton");
        WaitUntil("the teams are there", () => Scenes.IsLoaded(SceneNames.OutGameDeck) && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        Press(Key.Escape);
        var frame = 0;
        WaitUntil("the stage is there again", () =>
        {
            // Close the popups of the map that come first.
            if (Page is null && frame++ % 30 == 29) GoOn();
            return Page is not null;
        });
        Loop.RunFor(1);
        Assert.Equal((stage, 2), (TitleOf(Page!), Page!.Node.Below<StageDetailDeckSlideBoxAreaView>()!.DeckId));
    }

    static StageDetailPopupBase? Page => Find<StageDetailPopupBase>();
    static string TitleOf(StageDetailPopupBase page) => string.Join('|', page.Node.All<Text>().Take(3).Select(text => text.Value));

    static void OpenStage(Way way)
    {
        if (way is Way.Course or Way.Series) SceneNavigator.ChangeScene(new TrainingStageSceneContext(ShowsBoost: false));
        else if (way != Way.Road) EventHomes.Open(way == Way.TownRun ? EventKind.Marathon : EventKind.Idle, 1);
        if (way != Way.Road) Loop.RunFor(2);
        // Tap through the stories and tutorials of the first visit.
        for (var (quiet, taps) = (0, 0); quiet < 5; taps++)
        {
            Assert.True(taps < 200, "the popups before the stages don't end");
            var isTold = LoadingScreen.Instance.IsShowing || PopupProvider.Instance.HasPopup || Scenes.IsLoaded(SceneNames.OutGameStory);
            quiet = isTold ? 0 : quiet + 1;
            if (isTold) GoOn();
            var frame = 0;
            WaitUntil("a moment has passed", () => frame++ == 30);
        }
        switch (way)
        {
            case Way.Road:
                var road = Find<MapFieldView>()!.MapView!.Nodes.First(spot => spot.StageId == 1001);
                EventBus.Instance.Publish(new ShowStageDetailAction(road.GetMapNode()));
                break;
            case Way.Course:
                var course = TrainingStageStore.Instance.Categories.CurrentValue.Values.First();
                EventBus.Instance.Publish(new SelectTrainingStageAction(course.Stages[0]));
                break;
            case Way.Series:
                var series = SpecialStageStore.Instance.SpecialSeries[0];
                EventBus.Instance.Publish(new SelectSpecialSeriesAction(series.GroupId));
                EventBus.Instance.Publish(new SelectSpecialEntryAction(series.Stages.First(step => step.Kind != SpecialStageKind.Story)));
                break;
            case Way.TownRun: EventBus.Instance.Publish(new MarathonShowStageDetailAction(101, 0)); break;
            default: EventBus.Instance.Publish(new IdleStageDetailRequestAction(1, 1)); break;
        }
        WaitUntil("the details are there", () => Page is not null);
        Loop.RunFor(1);
    }
}
