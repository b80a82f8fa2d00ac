using Ostra.InGame;
using Ostra.InGame.Define.Parameter;

namespace Ostra;

/// <summary>One stage of the raid.</summary>
public sealed class RaidStageDto
{
    public int StageId { get; set; }
    public int StageLevel { get; set; }
    public bool IsLocked { get; set; }
    /// <summary>When it opens; empty when it always was open.</summary>
    public string StartDate { get; set; } = "";
    public int PlayTicketCount { get; set; }
    /// <summary>What the boss has left.</summary>
    public long BossHp { get; set; }
    public StageParameter StageParameter { get; set; } = StageParameter.None;
    public BossEnemyParameter? BossEnemy { get; set; }
    public IReadOnlyList<BossSubEnemyParameter> BossSubEnemies { get; set; } = [];
    public int ClearCount { get; set; }
    public ScoreRank BestRank { get; set; }
    public IReadOnlyList<StageRewardDto> Rewards { get; set; } = [];
    public bool IsSelected { get; set; }
    public bool IsCurrentSchedule { get; set; }
}

/// <summary>The result of a raid battle, with all that its points are made of.</summary>
public sealed class RaidEventResultDto
{
    public long Score { get; set; }
    public ScoreRank ClearRank { get; set; }
    /// <summary>Of all battles of the event.</summary>
    public long TotalScore { get; set; }
    public long BaseScore { get; set; }
    public long MaxDamage { get; set; }
    public long MaxDamageBonus { get; set; }
    /// <summary>In seconds.</summary>
    public float TimeToDefeat { get; set; }
    public float TimeBonusRatio { get; set; }
    public long PointsBefore { get; set; }
    public int PointsGained { get; set; }
    public long PointsAfter { get; set; }
    public int BasePoints { get; set; }
    /// <summary>The battle's score, which the line of the damage bonus shows.</summary>
    public long Damage { get; set; }
    public int DamageBonusPoints { get; set; }
    /// <summary>For defeating the boss.</summary>
    public int ExtraBonusPoints { get; set; }
    /// <summary>By the skill deck.</summary>
    public int RankBonusPoints { get; set; }
    /// <summary>Of the skill deck.</summary>
    public float ScoreBonusRate { get; set; }
    public bool ShowMovieReward { get; set; }
    public float MovieRewardBonusRate { get; set; }
    public int MovieRewardPoints { get; set; }
    public long MovieRewardPointsAfter { get; set; }
    /// <summary>All damage, for when time ran out.</summary>
    public long DamageTotal { get; set; }
    public int RaidId { get; set; }
    public int RaidStageId { get; set; }
    public int PlayTicketCount { get; set; }
    public RaidHalf Half { get; set; }
}
