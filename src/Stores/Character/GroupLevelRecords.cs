using Ostra.Common.API;

namespace Ostra.Stores;

/// <summary>The level that all couriers of one colour have together.</summary>
/// <param name="NextScoreUpData">At the highest level, the same as the current one.</param>
public sealed record GroupLevelDTO(
    GroupLevelGaugeDTO GroupLevelGaugeData, GroupPossessionDto GroupLevelPossessionsData, GroupScoreUpDto CurrentScoreUpData,
    GroupScoreUpDto NextScoreUpData, string PieceImagePath);

/// <param name="PrevNeedTotalLevel">The total level at which the current group level begins.</param>
/// <param name="NextNeedTotalLevel">The total level at which the next group level begins. At the highest level, the same as PrevNeedTotalLevel.</param>
public sealed record GroupLevelGaugeDTO(int CurrentGroupLevel, int TotalCharaLevel, int PrevNeedTotalLevel, int NextNeedTotalLevel)
{
    public int RemainLevelCnt => NextNeedTotalLevel - TotalCharaLevel;
    public bool IsGroupLevelMax => GroupLevelAPI.CheckGroupLevelMax(CurrentGroupLevel);

    /// <summary>How far the gauge is filled, from 0 to 1.</summary>
    public float RemainGaugePercent =>
        NextNeedTotalLevel == PrevNeedTotalLevel ? 1 : (TotalCharaLevel - PrevNeedTotalLevel) / (float)(NextNeedTotalLevel - PrevNeedTotalLevel);
}
