using Ostra.InGame;
using Ostra.InGame.Define.Parameter;

namespace Ostra;

/// <summary>One level of a raid as its home shows it.</summary>
/// <param name="Opens">The date from which the level can be played; empty if it has passed.</param>
/// <param name="Tickets">The tickets that a battle costs.</param>
/// <param name="BossHp">The hit points that the boss has left.</param>
public sealed record RaidStageDto(StageKey Stage, RaidHalf Half, bool IsLocked, string Opens, int Tickets, long BossHp, long FullHp,
    IReadOnlyList<IEnemyParameter> Enemies,
    int RecommendPower, int RankScoreS, int ClearCount, ScoreRank BestRank, IReadOnlyList<StageRewardDto> Rewards);

/// <summary>The result of a raid battle, with all that its points are made of.</summary>
public sealed class RaidEventResultDto
{
    public long Score { get; set; }
    public ScoreRank ClearRank { get; set; }
    public long BaseScore { get; set; }
    public long MaxDamage { get; set; }
    public long MaxDamageBonus { get; set; }
    /// <summary>The seconds that it took to defeat the boss, including earlier battles.</summary>
    public float TimeToDefeat { get; set; }
    public float TimeBonusRatio { get; set; }
    public long PointsBefore { get; set; }
    public int PointsGained { get; set; }
    public long PointsAfter { get; set; }
    public int BasePoints { get; set; }
    /// <summary>The damage in this battle only, for which there is a bonus. <see cref="BaseScore"/> includes earlier battles.</summary>
    public long Damage { get; set; }
    public int DamageBonusPoints { get; set; }
    /// <summary>For defeating the boss.</summary>
    public int ExtraBonusPoints { get; set; }
    /// <summary>The points for the motorcycle and keepsakes.</summary>
    public int GearBonusPoints { get; set; }
    /// <summary>The points for an ad that the player has watched after the battle.</summary>
    public int VideoAdPoints { get; set; }
    /// <summary>The bonus rate of the motorcycle and keepsakes.</summary>
    public float ScoreBonusRate { get; set; }
    public bool ShowMovieReward { get; set; }
    public float MovieRewardBonusRate { get; set; }
    public int MovieRewardPoints { get; set; }
    public long MovieRewardPointsAfter { get; set; }
    public int RaidId { get; set; }
    public int RaidStageId { get; set; }
    public int PlayTicketCount { get; set; }
    public RaidHalf Half { get; set; }
}
