using Ostra.InGame;

namespace Ostra;

/// <summary>What the points of a raid's battle are made of.</summary>
/// <param name="Gear">What motorcycle and keepsakes add.</param>
public readonly record struct RaidPoints(int Stage, int Damage, int Defeat, int Gear)
{
    public int Total => Stage + Damage + Defeat + Gear;

    /// <param name="damage">Of this battle alone.</param>
    /// <param name="gearRate">0.25 is 25 % more.</param>
    public static RaidPoints OfClear(RaidStageEntity stage, ScoreRank rank, long damage, float gearRate) =>
        Of(stage, RaidEventConstants.GetFloat($"bonus_rate_clear_rank_{rank}"), damage, RaidMasterAPI.GetDefeatBonusPoint(stage.StageLevel), gearRate);

    /// <summary>The boss still stands when the time is over.</summary>
    public static RaidPoints OfLoss(RaidStageEntity stage, long damage, float gearRate) => Of(stage, 1, damage, 0, gearRate);

    static RaidPoints Of(RaidStageEntity stage, float rankRate, long damage, int defeat, float gearRate)
    {
        var forStage = (int)(rankRate * NumberText.OrZero(stage.BasePoint));
        var forDamage = RaidMasterAPI.GetDamageBonusPoint(stage.StageLevel, damage);
        return new(forStage, forDamage, defeat,
            (int)Math.Round((double)(gearRate * (forStage + forDamage + defeat)), MidpointRounding.ToEven));
    }
}
