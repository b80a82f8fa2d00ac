using Ostra.InGame;

namespace Ostra;

/// <summary>The event points for a raid battle, and what they are made of.</summary>
/// <param name="Gear">What motorcycle and keepsakes add.</param>
public readonly record struct RaidPoints(int Stage, int Damage, int Defeat, int Gear)
{
    public int Total => Stage + Damage + Defeat + Gear;

    /// <param name="damage">The damage in this battle only.</param>
    /// <param name="gearRate">0.25 is 25 % more.</param>
    public static RaidPoints OfClear(RaidStageEntity stage, ScoreRank rank, long damage, float gearRate) =>
        Of(stage, RaidEventConstants.GetFloat($"bonus_rate_clear_rank_{rank}"), damage, RaidMasterAPI.GetDefeatBonusPoint(stage.StageLevel), gearRate);

    /// <summary>Returns the points for a battle in which the boss wasn't defeated in time.</summary>
    public static RaidPoints OfLoss(RaidStageEntity stage, long damage, float gearRate) => Of(stage, 1, damage, 0, gearRate);

    static RaidPoints Of(RaidStageEntity stage, float rankRate, long damage, int defeat, float gearRate)
    {
        var forStage = (int)(rankRate * NumberText.OrZero(stage.BasePoint));
        var forDamage = RaidMasterAPI.GetDamageBonusPoint(stage.StageLevel, damage);
        var forGear = (int)Math.Round((double)(gearRate * (forStage + forDamage + defeat)), MidpointRounding.ToEven);
        return new(forStage, forDamage, defeat, forGear);
    }
}
