using Ostra.OutGame.UI;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>Nothing is saved yet: what has never been open opens for whatever the tables offer, and can be closed.</summary>
public sealed class FirstVisitTests : GameTest
{
    static void Start()
    {
        SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        foreach (var courier in DataContainers.Instance.Outgame.PlayableCharacterList!) CharacterAPI.AddNew(courier.UniqId);
    }

    [Fact]
    public void Couriers_are_found_for_every_road_with_conditions_and_the_order_keeps_to_them()
    {
        Start();
        var patterns = StageLimitPatternAPI.GetPatternRows().Select(row => row.LimitPatternId).Distinct().ToList();
        Assert.NotEmpty(patterns);
        foreach (var pattern in patterns)
        {
            var limits = StageLimitPatternAPI.GetLimitDetails(pattern);
            SceneNavigator.ChangeScene(new DeckSceneContext(SceneNames.OutGameTrainingStage, 1, limits, new(pattern, 1, pattern, true), ""));
            Tap<CommonButton>("_charaNotSetButton");
            WaitUntil("the list is there", () => Find<InventoryListPopup>() is not null);
            Loop.RunFor(1);
            var shown = Find<Text>("_countText")!.Value;
            Assert.True(Find<InventoryListController>()!.GetCells().Count > 0);
            Tap(Find<Toggle>("_orderToggle")!);
            Loop.RunFor(.5f);
            Assert.Equal(shown, Find<Text>("_countText")!.Value);
            Press(Key.Escape);
            Assert.Null(Find<InventoryListPopup>());
        }
    }
}
