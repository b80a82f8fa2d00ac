/*
 * Tracks which marathon stages the player has opened and cleared, with one record per event, stage
 * and level. Initialize opens the first stage; after that RecordClear is the main path: on a first
 * clear it opens the next stage or area, then SaveResult stores the rank, score and count. Higher
 * boss levels are opened separately by UnlockNextLevel. Map nodes decide what comes next, and the
 * steps that must succeed together run inside Store transactions. Records of old events are only
 * marked as deleted.
 */
using Ostra.InGame;

namespace Ostra;

/// <summary>
/// The player's progress on the maps of marathons. A first clear opens what follows; a boss can be met again on a higher level,
/// and each level has a record of its own.
/// </summary>
public static class MarathonStageAPI
{
    /// <summary>
    /// Bosses count their levels from 1, whereas other stages are stored with level 0. Lookups by
    /// level must use the same numbers.
    /// </summary>
    const int FirstBossLevel = 1;

    static List<PlayerMarathonStageRecord> Rows => Player.PlayerMarathonStageList;

    public static IReadOnlyList<PlayerMarathonStageRecord> GetAll() => Rows;
    public static List<PlayerMarathonStageRecord> GetStages(int marathonId) => Rows.FindAll(row => row.MarathonId == marathonId);
    /// <summary>
    /// A boss can have several records, one per level, and this returns the first in the list. Use
    /// FindLevel or FindHighestLevel when the level matters.
    /// </summary>
    public static PlayerMarathonStageRecord? Find(int marathonId, int stageId) =>
        Rows.Find(row => row.MarathonId == marathonId && row.StageId == stageId);
    public static PlayerMarathonStageRecord? FindLevel(int marathonId, int stageId, int level) =>
        Rows.Find(row => row.MarathonId == marathonId && row.StageId == stageId && row.StageLevel == level);
    public static PlayerMarathonStageRecord? FindHighestLevel(int marathonId, int stageId) =>
        Rows.Where(row => row.MarathonId == marathonId && row.StageId == stageId).OrderBy(row => row.StageLevel).LastOrDefault();
    /// <summary>
    /// Latest means the highest stage id, not the most recent play.
    /// </summary>
    public static PlayerMarathonStageRecord? FindLatest(int marathonId) =>
        GetStages(marathonId).OrderBy(row => row.StageId).LastOrDefault();

    /// <summary>
    /// A stage never cleared gives false, not true, because there is no rank to improve yet.
    /// </summary>
    public static bool IsClearedBelowRank(int marathonId, int stageId, int level, int rank) =>
        FindLevel(marathonId, stageId, level) is { ClearCount: not 0 } row && row.ClearRank < rank;
    public static bool IsBossCleared(int marathonId, int detailId, int level) =>
        FindBoss(marathonId, detailId, level) is { ClearCount: > 0 };
    public static bool IsBossOpen(int marathonId, int detailId, int level) =>
        FindBoss(marathonId, detailId, level) is { StageState: not (int)StageState.Lock };

    /// <summary>
    /// Takes the first boss node on the area's map. Null means that the area has no boss or that
    /// this level has no record, and both callers turn that into false.
    /// </summary>
    static PlayerMarathonStageRecord? FindBoss(int marathonId, int detailId, int level)
    {
        var boss = MarathonMapAPI.GetMapNodeEntitiesOfDetail(detailId).FirstOrDefault(node => node.NodeType == (int)NodeKind.Boss);
        return boss is null ? null : FindLevel(marathonId, boss.MarathonStageId, level);
    }

    /// <summary>A boss counts once, at however many levels it was beaten.</summary>
    public static (int Cleared, int WithRankS) CountClears(int marathonId)
    {
        var stages = GetStages(marathonId);
        // The two numbers are independent tests on the same records. A boss with rank S on level 1
        // and a lower rank on level 2 adds one to each.
        return (Count(row => row.ClearCount > 0), Count(row => row.ClearRank == (int)ScoreRank.S));

        int Count(Func<PlayerMarathonStageRecord, bool> isSo) => stages.Where(isSo).DistinctBy(row => row.StageId).Count();
    }

    // Unlocking stages

    public static void Initialize(int marathonId)
    {
        // Any record of this event, on whatever stage, counts as initialized, so calling this
        // again is harmless to existing progress.
        if (Rows.Exists(row => row.MarathonId == marathonId)) return;
        if (MarathonStageMasterAPI.GetFirstStageEntityOfMarathon(marathonId) is not { } first) return;
        Add(marathonId, first.MarathonStageId, (int)NodeKind.Normal, level: 0);
    }

    /// <summary>Unlocks a stage at its first level, whatever level is asked for.</summary>
    public static void Unlock(int marathonId, int detailId, int stageId, int level)
    {
        if (MarathonMapAPI.GetMapNodeEntity(detailId, stageId) is not { } node) return;
        var first = node.NodeType == (int)NodeKind.Boss ? FirstBossLevel : 0;
        // Both levels are checked so that no record is doubled. Asking for boss level 3 with no
        // records adds level 1; once level 1 exists, the same call adds nothing.
        if (FindLevel(marathonId, stageId, level) is null && FindLevel(marathonId, stageId, first) is null)
            Add(marathonId, stageId, node.NodeType, first);
    }

    static void Add(int marathonId, int stageId, int nodeType, int level) => Store.Add(new PlayerMarathonStageRecord
    {
        MarathonId = marathonId, StageId = stageId, NodeType = nodeType, StageState = (int)StageState.UnLock, StageLevel = level,
    });

    public static void UnlockNextStage(int marathonId, int detailId, int stageId)
    {
        // Stage ids run in sequence within an area: after stage 5 comes 6, if it is on the same
        // map. The last stage of an area finds no node and ends here.
        if (MarathonMapAPI.GetMapNodeEntity(detailId, stageId + 1) is not { } next) return;
        if ((NodeKind)next.NodeType is not (NodeKind.Normal or NodeKind.Boss)) return;
        // The new record and the player's position are saved together, so the player is never
        // placed on a stage that failed to open.
        Store.InTransaction(() =>
        {
            Unlock(marathonId, detailId, next.MarathonStageId, level: 0);
            MarathonAPI.SetStayStage(marathonId, next.MarathonStageId);
        });
    }

    /// <summary>
    /// True means that a next area exists, not that it was opened just now; its first stage may
    /// have been open already.
    /// </summary>
    public static bool UnlockNextDetail(int marathonId, int detailId)
    {
        if (MarathonMapAPI.GetFirstMapNodeEntityOfNextDetail(detailId) is not { } next) return false;
        Unlock(marathonId, next.MarathonDetailId, next.MarathonStageId, level: 0);
        return true;
    }

    /// <returns>The next level, or 0 when there is none.</returns>
    public static int UnlockNextLevel(int marathonId, int stageId, int level)
    {
        if (FindLevel(marathonId, stageId, level) is not { } current) return 0;
        // A level that is already open is not added again, but its number is still returned. From
        // level 3 the result is 4 whether 4 is new or not, and 0 if master data has no level 4.
        if (FindLevel(marathonId, stageId, level + 1) is null)
        {
            if (MarathonStageMasterAPI.GetStageEntity(marathonId, stageId, level + 1) is null) return 0;
            Add(marathonId, stageId, current.NodeType, level + 1);
        }
        return level + 1;
    }

    // Results

    public static void RecordClear(int marathonId, int stageId, int level, int rank, int score)
    {
        if (MarathonMapAPI.GetMapNodeEntityOfStage(stageId) is not { } node) return;
        // Only an opened level can be cleared; without its record the result is dropped.
        if (FindLevel(marathonId, stageId, level) is not { } stage) return;
        // UnlockNextStage and SaveResult start transactions of their own inside this one, so
        // Store.InTransaction has to allow nesting.
        Store.InTransaction(() =>
        {
            // This must be read before SaveResult raises the count. Each boss level has its own
            // count, so the first clear of level 2 also comes through here, but Unlock then finds
            // the next area's first stage already open and adds nothing.
            if (stage.ClearCount == 0)
            {
                if (node.NodeType == (int)NodeKind.Boss) UnlockNextDetail(marathonId, node.MarathonDetailId);
                else if (node.NodeType == (int)NodeKind.Normal) UnlockNextStage(marathonId, node.MarathonDetailId, stageId);
            }
            SaveResult(marathonId, node.MarathonDetailId, stageId, level, StageState.Clear, rank, score);
        });
    }

    /// <summary>Ranks and scores never go down. A stage that was not open yet is only opened.</summary>
    public static void SaveResult(int marathonId, int detailId, int stageId, int level, StageState state, int rank, int score) =>
        Store.InTransaction(() =>
    {
        // Whether a record was changed also tells whether the stage was open, which decides what
        // happens below.
        var isOpen = Store.Change(FindLevel(marathonId, stageId, level), row =>
        {
            // The state is simply overwritten, while rank and score keep their best values: a
            // stored score of 900 stays when 700 comes in.
            row.StageState = (int)state;
            row.ClearRank = Math.Max(row.ClearRank, rank);
            row.Score = Math.Max(row.Score, score);
            if (state == StageState.Clear) row.ClearCount++;
            if (rank == (int)ScoreRank.S) row.IsReceiveSRankReward = true;
        });
        // For a stage without a record the rank and score are not kept, and the player's overall
        // clear count does not rise. That count otherwise grows with every clear, repeats
        // included.
        if (!isOpen) Unlock(marathonId, detailId, stageId, level);
        else if (state == StageState.Clear) StatusAPI.IncrementStageClearCount();
    });

    /// <summary>Returns the records of marathons that began more than two months ago and are over.</summary>
    public static List<PlayerMarathonStageRecord> FindFinished()
    {
        // Both conditions are needed, as a long event may have begun long ago and still be
        // running.
        var finished = MarathonMasterAPI.GetMarathonEntities().Where(row => EventAge.IsOld(row.StartDate) && EventAge.IsOver(row.EndDate))
            .Select(row => row.MarathonId).ToHashSet();
        // Records already marked are left out, so repeated runs do not write them again.
        return Rows.FindAll(row => !row.IsLogicalDeleted && finished.Contains(row.MarathonId));
    }

    public static void DeleteFinished()
    {
        // The list in memory is reloaded only when Store reports a change, which saves a load when
        // nothing was finished.
        if (Store.ChangeList(FindFinished(), row => row.IsLogicalDeleted = true)) Player.LoadPlayerMarathonStageList();
    }
}
