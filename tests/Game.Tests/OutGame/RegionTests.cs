using Ostra.OutGame.Map;
using Ostra.OutGame.Stage;
using Ostra.Starter.Scene;
using Ostra.Stores;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>Plays through all regions, to test what is unlocked in which order.</summary>
[Trait("Kind", "sweep")]
public sealed class RegionTests : GameTest
{
    static MapView Map => Find<MapFieldView>()!.MapView!;
    static int District => MapStore.Instance.FieldData!.MapId;

    [Fact]
    [Trait("Takes", "long")]
    public void Every_district_opens_the_next_one_and_the_last_one_the_second_lap_and_the_other_regions()
    {
        SkipFirstSteps();
        StatusAPI.SetIsFirstBundleDownLoad(true);
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        SkipRunOpenings();

        // The arrows lead into the next region when the last stage of one is cleared.
        var regions = new[] { CountryType.Japan, CountryType.America, CountryType.Hawaii }
            .Select(country => MapMasterAPI.GetAvailableMaps(1, country)).ToList();
        regions.ForEach(DeliverAll);
        PickSecondLap();
        DeliverAll(MapMasterAPI.GetAvailableMaps(1, CountryType.Re));
        var harbour = regions[0];

        var before = Map;
        MapFieldView.GoToMapOf(MapMasterAPI.GetFirstStageOfMap(harbour[^1].MapId)!.StageId);
        WaitUntil("Old Harbour is there", () => !before.IsAlive());
        WaitForMap();
        GoThroughTheGate();
        Assert.Equal(MapMasterAPI.GetAvailableMaps(2, CountryType.Japan)[0].MapId, District);
        Assert.Equal("Map/101_start_2", StoryStore.Instance.StoryKey.CurrentValue);
    }

    static void DeliverAll(IReadOnlyList<IMapData> region)
    {
        foreach (var district in region)
        {
            Assert.Equal(district.MapId, District);
            var roads = MapMasterAPI.GetStagesOfMap(district.MapId).Where(row => row.NodeType == (int)NodeKind.Normal).ToList();
            var boss = MapMasterAPI.GetStagesOfMap(district.MapId).Single(row => row.NodeType == (int)NodeKind.Boss);
            foreach (var road in roads.SkipLast(1)) StageAPI.ClearStage(road.StageId, (int)Ostra.InGame.ScoreRank.S, 50_000);
            ComeBackFrom(roads[^1].StageId);
            Assert.Equal(StageState.UnLock, Spot(boss.StageId).GetMapNode().LockState);

            // After the last district, arrows lead to the next region, but only once.
            var timesLed = 0;
            using (MapStore.Instance.CountrySelectReady.Subscribe(_ => timesLed++)) ComeBackFrom(boss.StageId);
            Assert.InRange(timesLed, 0, 1);
            if (district == region[^1]) break;
            var secret = MapMasterAPI.GetStagesOfMap(district.MapId).Single(row => row.NodeType == (int)NodeKind.Secret);
            Assert.Equal(StageState.UnLock, Spot(secret.StageId).GetMapNode().LockState);
            GoThroughTheGate();
        }
    }

    /// <summary>Chooses the Second Lap from the list of regions, as no arrow leads there. Its story comes before its districts are shown.</summary>
    static void PickSecondLap()
    {
        var before = Map;
        Tap<CommonButton>("_mapSelectButton");
        WaitUntil("the regions are listed", () => Find<SelectMapAreaPopup>()?.FindCell(CountryType.Re) is not null);
        Loop.RunFor(1);
        Tap(Find<SelectMapAreaPopup>()!.FindCell(CountryType.Re)!);
        WaitUntil("its story begins", () => Scenes.IsLoaded(SceneNames.OutGameStory));
        var frame = 0;
        WaitUntil("its story is told", () =>
        {
            if (frame++ % 30 == 29) GoOn();
            return !Scenes.IsLoaded(SceneNames.OutGameStory);
        });
        Loop.RunFor(1);
        Tap(Find<SelectMapPopup>()!.GetFirstUnlockedButton().Button!);
        WaitUntil("the Second Lap is there", () => !before.IsAlive());
        WaitForMap();
    }

    static void GoThroughTheGate()
    {
        var before = Map;
        TapSpot(0);
        WaitUntil("the next district is there", () => !before.IsAlive());
        WaitForMap();
    }

    static IMapNodeView Spot(int stageId) => Map.Nodes.First(node => node.StageId == stageId);

    /// <summary>Clears a stage and returns to the map, as a battle does.</summary>
    static void ComeBackFrom(int stageId)
    {
        var before = Map;
        StatusMapAPI.SetFirstClearNormalStage(MapStore.Instance.CurrentCountry, true);
        StageAPI.ClearStage(stageId, (int)Ostra.InGame.ScoreRank.S, 50_000);
        new OutGameStageHost().Leave(new(new(StageType.Normal, stageId), IsCleared: true, IsRankUp: false));
        WaitUntil("the map is loaded again", () => !before.IsAlive());
        WaitForMap();
    }

    static void TapSpot(int stageId)
    {
        var place = ((Component)Spot(stageId)).Place;
        Find<MapScrollView>()!.SetForceScrollPosition(place.Position.Y);
        Loop.RunFor(.5f);
        TapAt(Camera.Main!.ToScreen(place.Position));
    }
}
