/*
 * Keeps a record for each training stage that the player has unlocked, and changes it through
 * Store. Unlock creates the record, and Clear updates it in one transaction together with the
 * unlocking of the next level, so both changes belong to the same step.
 */
namespace Ostra;

/// <summary>The player's progress on the training stages. Clearing one for the first time unlocks the next level of the same type.</summary>
public static class TrainingStageDetailAPI
{
    public static List<PlayerTrainingStageDetailRecord> GetAll() => Player.PlayerTrainingStageDetailList;
    public static PlayerTrainingStageDetailRecord? Get(int detailId) => GetAll().Find(row => row.TrainingStageDetailId == detailId);
    /// <summary>
    /// A stage that was never cleared gives false, and so does a rank equal to the best one.
    /// </summary>
    public static bool CanImproveRank(int detailId, int rank) => Get(detailId) is { ClearCount: not 0 } row && row.ClearRank < rank;

    public static void Unlock(int detailId)
    {
        // An existing record is left alone, so unlocking a stage again doesn't reset its progress.
        if (Get(detailId) is not null) return;
        Store.Add(new PlayerTrainingStageDetailRecord
        {
            TrainingStageDetailId = detailId, StageState = (int)StageState.UnLock, IsNew = true,
        });
    }

    public static void Clear(int detailId, int rank, int score) => Store.InTransaction(() =>
    {
        // Must come before Update, which raises ClearCount and would hide that this is the first
        // clear.
        if (Get(detailId) is not { ClearCount: > 0 }) UnlockNextLevel(detailId);
        Update(detailId, StageState.Clear, rank, score);
    });

    public static void UnlockNextLevel(int detailId)
    {
        var rows = DataContainers.Instance.TrainingStage.TrainingStageDetailList.OrEmpty();
        if (rows.FirstOrDefault(row => row.TrainingStageDetailId == detailId) is not { } row) return;
        var next = rows.FirstOrDefault(other => other.TrainingStageType == row.TrainingStageType
            && other.TrainingStageDirectoryType == row.TrainingStageDirectoryType && other.Level == row.Level + 1);
        // The highest level has no next row, and nothing is unlocked.
        if (next is not null) Unlock(next.TrainingStageDetailId);
    }

    /// <summary>If the stage isn't unlocked yet, it is only unlocked.</summary>
    public static void Update(int detailId, StageState state, int rank, int score)
    {
        var isKnown = Store.Change(Get(detailId), row =>
        {
            row.StageState = (int)state;
            // Only better results replace the stored ones: after rank 3, a clear with rank 2
            // leaves 3.
            row.ClearRank = Math.Max(row.ClearRank, rank);
            row.Score = Math.Max(row.Score, score);
            if (state == StageState.Clear) row.ClearCount++;
            if (rank == (int)InGame.ScoreRank.S) row.IsReceiveSRankReward = true;
        });
        if (!isKnown) Unlock(detailId);
    }

    public static void SetNew(int detailId, bool isNew) => Store.Change(Get(detailId), row => row.IsNew = isNew);
}
