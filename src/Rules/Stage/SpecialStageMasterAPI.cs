namespace Ostra;

/// <summary>Series of stages that are played in order, step by step.</summary>
public static class SpecialStageMasterAPI
{
    static readonly MasterIndex<SpecialStageDetailEntity, int> Steps = new(row => row.SpecialStageDetailId),
        StepsBySeries = new(row => row.SpecialStageId);

    static TrainingStageMasterContainer Rows => DataContainers.Instance.TrainingStage;

    public static IReadOnlyList<SpecialStageBaseEntity> GetSpecialStageBases() => Rows.SpecialStageBaseList.OrEmpty();
    public static IReadOnlyList<SpecialStageDetailEntity> GetSpecialStages() => Rows.SpecialStageDetailList.OrEmpty();

    public static SpecialStageBaseEntity? GetSpecialStageBase(int specialStageId) =>
        Rows.SpecialStageBaseList?.Find(row => row.SpecialStageId == specialStageId);
    public static List<SpecialStageBaseEntity> GetOpenSpecialStageBases() => [.. GetSpecialStageBases().Where(row => row.IsOpen())];

    public static IReadOnlyList<SpecialStageDetailEntity> GetSpecialStagesOf(int specialStageId) =>
        StepsBySeries.All(Rows.SpecialStageDetailList, specialStageId);
    public static SpecialStageDetailEntity? GetSpecialStage(int detailId) => Steps.Find(Rows.SpecialStageDetailList, detailId);

    /// <summary>Returns null after the last step.</summary>
    public static SpecialStageDetailEntity? GetNextSpecialStage(int detailId)
    {
        if (GetSpecialStage(detailId) is not { } step) return null;
        return GetSpecialStagesOf(step.SpecialStageId).FirstOrDefault(row => row.StepNumber == step.StepNumber + 1);
    }

    public static SpecialStageReleaseConditionEntity? GetReleaseCondition(int releaseConditionId) =>
        Rows.SpecialStageReleaseConditionList?.Find(row => row.ReleaseConditionId == releaseConditionId);

    /// <summary>Returns the ids of the stage details of all open series, without duplicates within a series.</summary>
    public static List<int> GetOpenStageDetailIds()
    {
        return [.. GetOpenSpecialStageBases().SelectMany(DetailIdsOf)];

        static IEnumerable<int> DetailIdsOf(SpecialStageBaseEntity series) =>
            GetSpecialStagesOf(series.SpecialStageId).Select(step => NumberText.OrZero(step.StageDetailId)).Where(id => id != 0).Distinct();
    }
}

/// <summary>The story that goes with a step.</summary>
public static class SpecialStageStoryMasterAPI
{
    public static IReadOnlyList<SpecialStageStoryEntity> GetStories() => DataContainers.Instance.Story.SpecialStageStoryList.OrEmpty();
    public static SpecialStageStoryEntity? GetStory(int specialStageDetailId) =>
        GetStories().FirstOrDefault(row => row.SpecialStageDetailId == specialStageDetailId);
}
