namespace Ostra;

/// <summary>The stages outside the map that give material, one kind of it each.</summary>
public static class TrainingStageMasterAPI
{
    static readonly MasterIndex<TrainingStageDetailEntity, int> Stages = new(row => row.TrainingStageDetailId);

    static TrainingStageMasterContainer Rows => DataContainers.Instance.TrainingStage;

    public static IReadOnlyList<TrainingStageDetailEntity> GetTrainingStages() => Rows.TrainingStageDetailList.OrEmpty();
    public static IReadOnlyList<TrainingStageBaseEntity> GetTrainingStageTypes() => Rows.TrainingStageBaseList.OrEmpty();
    public static IReadOnlyList<TrainingStageInfoEntity> GetNoticeWords() => Rows.TrainingStageInfoList.OrEmpty();

    /// <summary>Returns the current notice at the map's training button, or an empty text.</summary>
    public static string GetNoticeWord() =>
        GetNoticeWords().FirstOrDefault(row => TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate))?.NotiWord ?? "";

    public static TrainingStageBaseEntity? GetTrainingStageType(TrainingStageKind type)
    {
        var name = type.ToString();
        return LogIfMissing(GetTrainingStageTypes().FirstOrDefault(row => row.TrainingStageType == name && row.IsOpen()),
            $"trainingStageEntity is null. stageType : {name}");
    }

    public static TrainingStageDetailEntity? GetTrainingStage(int detailId) =>
        LogIfMissing(Stages.All(Rows.TrainingStageDetailList, detailId).FirstOrDefault(row => row.IsOpen()),
            $"trainingStageDetailEntity is null. trainingStageDetailId : {detailId}");

    /// <summary>Also finds closed stages, because a stage that was begun can still be finished and looked up.</summary>
    public static TrainingStageDetailEntity? GetAnyTrainingStage(int detailId) => Stages.Find(Rows.TrainingStageDetailList, detailId);

    public static TrainingStageDetailEntity? FindTrainingStage(TrainingStageKind type, SkillColor directory, int level)
    {
        var typeName = type.ToString();
        var directoryName = directory.ToString();
        var stage = GetTrainingStages().FirstOrDefault(row =>
            row.TrainingStageType == typeName && row.TrainingStageDirectoryType == directoryName && row.Level == level && row.IsOpen());
        return LogIfMissing(stage, $"trainingStageDetailEntity is null. stageType : {typeName}, directoryType : {directoryName}, level : {level}");
    }

    /// <summary>Returns all open stages whose type contains the name of this type, so that tables can split a type, for example by colour.</summary>
    public static List<TrainingStageDetailEntity> GetTrainingStagesOfType(TrainingStageKind type)
    {
        var name = type.ToString();
        return [.. GetTrainingStages().Where(row => row.TrainingStageType.Contains(name, StringComparison.Ordinal) && row.IsOpen())];
    }

    public static List<TrainingStageBaseEntity> GetOpenTrainingStageTypes() =>
        [.. GetTrainingStageTypes().Where(row => row.IsOpen()).OrderBy(row => row.Priority)];

    /// <summary>Returns the ids of the stage details of all open types, without duplicates.</summary>
    public static List<int> GetOpenStageDetailIds()
    {
        var open = GetTrainingStageTypes().Where(row => row.IsOpen()).Select(row => row.TrainingStageType).ToHashSet();
        return [.. GetTrainingStages().Where(row => open.Contains(row.TrainingStageType)).Select(row => NumberText.OrZero(row.StageDetailId))
            .Distinct()];
    }

    static T? LogIfMissing<T>(T? row, string missing) where T : class
    {
        if (row is null) Log.Error(missing);
        return row;
    }
}
