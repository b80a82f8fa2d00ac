namespace Ostra;

/// <summary>The stages of raids: one for each level. If a raid has two halves, each has levels of its own.</summary>
public static class RaidStageMasterAPI
{
    static readonly MasterIndex<RaidStageEntity, int> Stages = new(row => row.RaidStageId), StagesByRaid = new(row => row.RaidId);

    static List<RaidStageEntity>? Rows => DataContainers.Instance.Raid.RaidStageList;

    public static IReadOnlyList<RaidStageEntity> GetStages() => Rows.OrEmpty();
    static IReadOnlyList<RaidStagePuzzlePatternEntity> GetPuzzlePatterns() =>
        DataContainers.Instance.Raid.RaidStagePuzzlePatternList.OrEmpty();

    public static RaidStageEntity? GetStage(int raidId, int stageLevel) =>
        LogIfMissing(StagesByRaid.All(Rows, raidId).FirstOrDefault(row => row.StageLevel == stageLevel),
            $"raidStageEntity is null. raidId:{raidId}, stageLevel:{stageLevel}");
    public static RaidStageEntity? GetStageByRaidStageId(int raidStageId) =>
        LogIfMissing(Stages.Find(Rows, raidStageId), $"raidStageEntity is null. raidStageId:{raidStageId}");

    public static List<RaidStageEntity> GetStagesOfRaid(int raidId) =>
        [.. StagesByRaid.All(Rows, raidId).OrderBy(row => row.RaidDetailId).ThenBy(row => row.StageLevel)];
    public static RaidStageEntity? GetFirstStageOfRaid(int raidId) =>
        LogIfMissing(StagesByRaid.Find(Rows, raidId), $"raidStageEntity is null. raidId : {raidId}");
    public static RaidStageEntity? GetLastStageOfRaid(int raidId) =>
        LogIfMissing(StagesByRaid.All(Rows, raidId).MaxBy(row => (row.RaidDetailId, row.StageLevel)), $"raidStageEntity is null. raidId : {raidId}");

    /// <summary>Chooses a random board for a battle, and returns the name of its file, or null if the pattern has no boards.</summary>
    public static string? DrawPuzzlePatternAsset(int raidStagePuzzlePatternId)
    {
        var boards = GetPuzzlePatterns().Where(row => row.RaidStagePuzzlePatternId == raidStagePuzzlePatternId).ToList();
        return WeightedPick.PickOne(boards, row => row.Weight)?.AssetFileName;
    }

    /// <summary>A stage that doesn't exist is never open.</summary>
    public static bool IsStageOpenAt(int raidStageId, DateTime time) =>
        GetStageByRaidStageId(raidStageId) is { } stage && TimeUtility.IsWithinPeriod(stage.StartDate, stage.EndDate, time);

    static RaidStageEntity? LogIfMissing(RaidStageEntity? stage, string missing)
    {
        if (stage is null) Log.Error(missing);
        return stage;
    }
}
