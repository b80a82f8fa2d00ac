using Ostra.InGame;
using Ostra.InGame.Define.Parameter;

namespace Ostra;

/// <summary>
/// The player's progress on the stages of raids. The damage to a boss is kept from one
/// battle to the next. When it has been defeated, it starts again with all its hit points.
/// </summary>
public static class RaidStageAPI
{
    static readonly BossEnemyParameter NoBoss = new(0, 0, EnemyKind.BossBig, 0, [], [], 0, 0);

    static List<PlayerRaidStageRecord> Rows => Player.PlayerRaidStageList;

    public static IReadOnlyList<PlayerRaidStageRecord> GetAll() => Rows;
    public static PlayerRaidStageRecord? Find(int raidStageId) => Rows.Find(row => row.StageId == raidStageId);
    public static List<PlayerRaidStageRecord> GetStagesOfRaid(int raidId) => Rows.FindAll(row => row.RaidId == raidId);
    public static bool IsRankImprovement(int raidStageId, int rank) =>
        Find(raidStageId) is { ClearCount: not 0 } row && row.ClearRank < rank;
    public static BossEnemyParameter GetBossParameter(IEnumerable<IEnemyParameter> enemies) =>
        enemies.OfType<BossEnemyParameter>().FirstOrDefault(enemy => enemy.Type == EnemyKind.BossBig) ?? NoBoss;

    static int FullHp(RaidStageEntity? stage)
    {
        if (stage is null || StageMasterAPI.GetStageDetail(stage.StageDetailId) is not { } detail) return 0;
        return GetBossParameter(StageEnemies.Of(detail)).Hp;
    }

    public static void InitializeStages(int raidId)
    {
        if (Rows.Exists(row => row.RaidId == raidId)) return;
        Store.AddList(RaidStageMasterAPI.GetStagesOfRaid(raidId).Select((stage, place) => new PlayerRaidStageRecord
        {
            RaidId = raidId, StageId = stage.RaidStageId, StageState = (int)(place == 0 ? StageState.UnLock : StageState.Lock),
            IsShowUnlockEffect = place == 0, CurrentEnemyHpBig = FullHp(stage),
        }).ToList());
    }

    /// <summary>Records a battle that the boss has survived. The whole time limit is added to TimeToDefeat, even if the battle ended early.</summary>
    /// <param name="bossHp">The boss's hit points at the end of the battle. Some skills of couriers reduce them without adding to the score.</param>
    public static void RecordPlay(int raidStageId, long damage, long turnScore, long bossHp) => Store.Change(Find(raidStageId), row =>
    {
        // The damage includes hit points that the boss has healed in between, so it can be more than he ever had.
        row.CurrentEnemyHpBig = Math.Max(1, Math.Min(bossHp, row.CurrentEnemyHpBig - damage));
        row.TotalCurrentStageScoreBig += damage;
        row.MaxTurnScoreBig = Math.Max(row.MaxTurnScoreBig, turnScore);
        row.TimeToDefeat += RaidStageMasterAPI.GetStageByRaidStageId(raidStageId)?.LimitTime ?? 0;
    });

    public static void RecordClear(int raidStageId, long score, int rank) => Store.InTransaction(() =>
    {
        if (Find(raidStageId) is not { } stage) return;
        if (stage.ClearCount == 0) UnlockNextStage(stage.RaidId, raidStageId);
        Store.Change(stage, row =>
        {
            row.StageState = (int)StageState.Clear;
            row.ClearRank = Math.Max(row.ClearRank, rank);
            row.Score = Math.Max(row.Score, score);
            row.ClearCount++;
            if (rank == (int)ScoreRank.S) row.IsReceiveSRankReward = true;
            row.TimeToDefeat = 0;
            row.TotalCurrentStageScoreBig = 0;
            row.MaxTurnScoreBig = 0;
            row.CurrentEnemyHpBig = FullHp(RaidStageMasterAPI.GetStageByRaidStageId(raidStageId));
        });
        StatusAPI.IncrementStageClearCount();
    });

    public static void UnlockNextStage(int raidId, int raidStageId) => Store.InTransaction(() =>
    {
        var stages = RaidStageMasterAPI.GetStagesOfRaid(raidId);
        var place = stages.FindIndex(stage => stage.RaidStageId == raidStageId);
        if (place >= 0 && place + 1 < stages.Count) SetUnlocked(stages[place + 1].RaidStageId);
        RaidAPI.SetStayStage(raidId, raidStageId);
    });

    public static void SetUnlocked(int raidStageId) => Store.Change(Find(raidStageId), row => row.StageState = (int)StageState.UnLock);

    public static void SetShowUnlockEffect(int raidStageId, bool isShown)
    {
        if (Find(raidStageId) is { } stage && stage.IsShowUnlockEffect != isShown)
            Store.Change(stage, row => row.IsShowUnlockEffect = isShown);
    }

    /// <summary>Returns the unlocked stage for which the player hasn't seen the unlocking effect yet.</summary>
    public static PlayerRaidStageRecord? FindNewlyUnlockedStage(int raidId) => GetStagesOfRaid(raidId)
        .Find(row => row is { StageState: (int)StageState.UnLock, IsShowUnlockEffect: false }
            && RaidStageMasterAPI.IsStageOpenAt(row.StageId, TimeUtility.Now));
}
