namespace Ostra.InGame;

public sealed class IdleClearTests : StoredBattleTest
{
    const int Event = 3;

    public IdleClearTests()
    {
        var rows = DataContainers.Instance.Idle;
        rows.IdleBaseList = [new() { IdleId = Event }];
        rows.IdleStageNormalList = [Stage(1, chapter: 11), Stage(2, chapter: 11), Stage(3, chapter: 12)];
        rows.IdleChapterNormalList =
        [
            new() { IdleId = Event, ChapterId = 11, FlagCount = 1, FlagClearNextChapterId = 12, FlagNotClearNextChapterId = 13 },
            new() { IdleId = Event, ChapterId = 12, FlagClearStoryId = 7, FlagNotClearStoryId = 8 },
        ];
        IdleAPI.GetOrCreate(Event);
        rows.IdleChartNormalList = [Chart(1, 11, "5"), Chart(2, 12, "6,7")];
        DataContainers.Instance.Ingame.StageClearConditionList =
            [new() { ConditionId = 1, ClearConditionType = (int)StageConditionType.UnderMoveCount, ConditionValue = 10 }];

        static IdleStageNormalEntity Stage(int id, int chapter) => new() { IdleId = Event, StageId = id, ChapterId = chapter, ConditionId = 1 };
        static IdleChartNormalEntity Chart(int id, int chapter, string stories) =>
            new() { IdleId = Event, ChartId = id, ChapterId = chapter, StoryIds = stories };
    }

    static void Clear(int stage, int moves) => IdleChapters.Advance(Event, stage, StageType.Idle, level: 1, moves);

    [Fact]
    public void A_cleared_chapter_leads_to_the_next_and_the_last_one_to_a_new_lap()
    {
        Clear(1, moves: 10);
        var player = IdleAPI.Find(Event)!;
        Assert.Equal((11, 1, 1), (player.CurrentNormalChapterId, player.LastClearId, player.MileageNormalLap));
        Assert.True(IdleCurrentLapStageAPI.Find(Event, 1)!.IsConditionFlag);

        Clear(2, moves: 11);
        Assert.Equal((12, (int)IdleClearType.Chapter), (player.CurrentNormalChapterId, player.LastClearType));
        Assert.Equal([(1, true), (2, false)], IdleChartAPI.GetCharts(Event).Select(chart => (chart.ChartId, chart.IsClear)));

        // The screen has shown the end of the chapter, and the ride goes on.
        IdleAPI.SetLastClear(Event, IdleClearType.Stage, 2);
        Clear(3, moves: 11);
        Assert.Equal((11, (int)IdleClearType.Lap, 7, 2), (player.CurrentNormalChapterId, player.LastClearType, player.LastClearId, player.MileageNormalLap));
        Assert.False(IdleCurrentLapStageAPI.Find(Event, 1)!.IsConditionFlag);
    }
}
