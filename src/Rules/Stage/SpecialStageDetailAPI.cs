namespace Ostra;

/// <summary>The player's progress on special stages: a series of steps, each opened by the one before.</summary>
public static class SpecialStageDetailAPI
{
    /// <summary>A step of this type keeps neither rank nor score.</summary>
    const int Unranked = 1;

    public static List<PlayerSpecialStageDetailRecord> GetAll() => Player.PlayerSpecialStageDetailList;
    public static List<PlayerSpecialStageDetailRecord> GetDetailsOf(int specialStageId) =>
        GetAll().FindAll(row => row.SpecialStageId == specialStageId);
    public static PlayerSpecialStageDetailRecord? Find(int detailId) => GetAll().Find(row => row.SpecialStageDetailId == detailId);
    public static bool IsRankImprovement(int detailId, int rank) => Find(detailId) is { ClearCount: not 0 } row && row.ClearRank < rank;

    public static void InitializeStages(int specialStageId, IReadOnlyList<ISpecialStageDetailEntity> steps)
    {
        if (GetAll().Exists(row => row.SpecialStageId == specialStageId)) return;
        Store.AddList(steps.Select(step => new PlayerSpecialStageDetailRecord
        {
            SpecialStageId = specialStageId, SpecialStageDetailId = step.SpecialStageDetailId, StageType = step.SpecialStageType,
            StageState = (int)(step.StepNumber == 1 ? StageState.UnLock : StageState.Lock),
        }).ToList());
    }

    public static void RecordClear(int detailId, int rank, int score) => Store.InTransaction(() =>
    {
        if (Find(detailId) is not { } row) return;
        if (row.ClearCount == 0) UnlockNext(detailId);
        UpdateResult(detailId, StageState.Clear, rank, score);
    });

    public static void UnlockNext(int detailId)
    {
        if (SpecialStageMasterAPI.GetNextSpecialStage(detailId) is { } next)
            Store.Change(Find(next.SpecialStageDetailId), row => row.StageState = (int)StageState.UnLock);
    }

    public static void UpdateResult(int detailId, StageState state, int rank, int score) => Store.Change(Find(detailId), row =>
    {
        row.StageState = (int)state;
        if (state == StageState.Clear) row.ClearCount++;
        if (row.StageType == Unranked) return;
        row.ClearRank = Math.Max(row.ClearRank, rank);
        row.Score = Math.Max(row.Score, score);
        if (rank == (int)InGame.ScoreRank.S) row.IsReceiveSRankReward = true;
    });
}
