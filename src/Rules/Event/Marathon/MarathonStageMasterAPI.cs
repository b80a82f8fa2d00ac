namespace Ostra;

/// <summary>The stages of the marathon. Each has a row for every level, from the lowest to the highest.</summary>
public static class MarathonStageMasterAPI
{
    static readonly MasterIndex<MarathonStageEntity, (int Marathon, int Stage)> Levels = new(row => (row.MarathonId, row.MarathonStageId));
    static readonly MasterIndex<MarathonStageEntity, int> Stages = new(row => row.MarathonStageId);

    static List<MarathonStageEntity>? Rows => DataContainers.Instance.Marathon.MarathonStageList;

    public static IReadOnlyList<MarathonStageEntity> GetStageEntities() => Rows.OrEmpty();
    public static IReadOnlyList<MarathonBossLevelRateEntity> GetBossBonusEntities() =>
        DataContainers.Instance.Marathon.MarathonBossLevelRateList.OrEmpty();

    public static MarathonStageEntity? GetStageEntity(int marathonId, int marathonStageId) =>
        LogIfMissing(Levels.Find(Rows, (marathonId, marathonStageId)), $"marathonStageEntity is null. marathonStageId:{marathonStageId}, marathonId:{marathonId}");

    public static MarathonStageEntity? GetLastStageEntity(int marathonId, int marathonStageId) =>
        LogIfMissing(Levels.All(Rows, (marathonId, marathonStageId)).LastOrDefault(),
            $"marathonStageEntity is null. marathonStageId:{marathonStageId}, marathonId:{marathonId}");

    public static IReadOnlyList<MarathonStageEntity> GetStageLevels(int marathonId, int marathonStageId) =>
        Levels.All(Rows, (marathonId, marathonStageId));

    /// <summary>Returns a level of a stage, or null. Callers use this to find out whether a level exists, so a missing one isn't logged as an error.</summary>
    public static MarathonStageEntity? GetStageEntity(int marathonId, int marathonStageId, int stageLevel)
    {
        var stage = Levels.All(Rows, (marathonId, marathonStageId)).FirstOrDefault(row => row.StageLevel == stageLevel);
        if (stage is null) Log.Info($"marathonStageEntity is null. marathonStageId:{marathonStageId}, marathonId:{marathonId}, stageLevel:{stageLevel}");
        return stage;
    }

    public static MarathonStageEntity? GetFirstStageEntityOfMarathon(int marathonId) =>
        LogIfMissing(GetStageEntities().FirstOrDefault(row => row.MarathonId == marathonId), $"marathonStageEntity is null. marathonId : {marathonId}");

    /// <summary>Returns a stage without knowing its event. If there are several rows, the last one counts.</summary>
    public static MarathonStageEntity? GetStageEntityById(int marathonStageId) =>
        LogIfMissing(Stages.All(Rows, marathonStageId).LastOrDefault(), $"marathonStageEntity is null. marathonStageId:{marathonStageId}");

    static MarathonStageEntity? LogIfMissing(MarathonStageEntity? stage, string missing)
    {
        if (stage is null) Log.Error(missing);
        return stage;
    }
}
