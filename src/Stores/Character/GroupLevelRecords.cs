using Ostra.Common.API;

namespace Ostra.Stores;

/// <summary>The level that all couriers of one colour have together.</summary>
/// <param name="NextScoreUpData">The current one again at the highest level.</param>
public sealed record GroupLevelDTO(
    GroupLevelGaugeDTO GroupLevelGaugeData, GroupPossessionDto GroupLevelPossessionsData, GroupScoreUpDto CurrentScoreUpData,
    GroupScoreUpDto NextScoreUpData, string PieceImagePath);

/// <param name="PrevNeedTotalLevel">With which the current group level began.</param>
/// <param name="NextNeedTotalLevel">With which the next one begins; the same at the highest.</param>
public sealed record GroupLevelGaugeDTO(int CurrentGroupLevel, int TotalCharaLevel, int PrevNeedTotalLevel, int NextNeedTotalLevel)
{
    public int RemainLevelCnt => NextNeedTotalLevel - TotalCharaLevel;
    public bool IsGroupLevelMax => GroupLevelAPI.CheckGroupLevelMax(CurrentGroupLevel);

    /// <summary>How far the gauge is filled, from 0 to 1.</summary>
    public float RemainGaugePercent =>
        NextNeedTotalLevel == PrevNeedTotalLevel ? 1 : (TotalCharaLevel - PrevNeedTotalLevel) / (float)(NextNeedTotalLevel - PrevNeedTotalLevel);
}
