namespace Ostra;

/// <summary>The master data of raids: which one is on, its halves, the rewards of its rankings and the bonuses of its battles.</summary>
public static class RaidMasterAPI
{
    static RaidMasterContainer Rows => DataContainers.Instance.Raid;

    public static IReadOnlyList<RaidBaseEntity> GetRaidBases() => Rows.RaidBaseList.OrEmpty();
    public static IReadOnlyList<RaidDetailEntity> GetRaidDetails() => Rows.RaidDetailList.OrEmpty();
    public static IReadOnlyList<RaidFeatureEntity> GetCharacterBonuses() => Rows.RaidFeatureList.OrEmpty();
    public static IReadOnlyList<RaidHighScoreRankRewardEntity> GetScoreRewards() => Rows.RaidHighScoreRankRewardList.OrEmpty();
    public static IReadOnlyList<RaidTotalScoreRankRewardEntity> GetDetailScoreRewards() => Rows.RaidTotalScoreRankRewardList.OrEmpty();
    public static IReadOnlyList<RaidMaxDamageBonusEntity> GetMaxDamageBonuses() => Rows.RaidMaxDamageBonusList.OrEmpty();
    public static IReadOnlyList<RaidEarlyTimeBonusRateEntity> GetEarlyTimeBonusRates() => Rows.RaidEarlyTimeBonusRateList.OrEmpty();
    public static IReadOnlyList<RaidDamageBonusEntity> GetDamageBonuses() => Rows.RaidDamageBonusList.OrEmpty();
    public static IReadOnlyList<RaidDefeatBonusEntity> GetDefeatBonuses() => Rows.RaidDefeatBonusList.OrEmpty();

    public static RaidBaseEntity? GetRaidBase(int raidId) => Rows.RaidBaseList?.Find(row => row.RaidId == raidId);
    public static RaidBaseEntity? GetCurrentRaidBase() =>
        Rows.RaidBaseList?.Find(row => TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate));
    /// <summary>Returns the raids that have begun and whose results can still be viewed.</summary>
    public static List<RaidBaseEntity> GetVisibleRaidBases() =>
        [.. GetRaidBases().Where(row => TimeUtility.IsWithinPeriod(row.StartDate, row.ResultEndDate))];
    public static int GetBoxGachaId(int raidId) => GetRaidBase(raidId)?.BoxGachaId ?? 0;

    public static EventPhase GetPhase(int raidId)
    {
        if (GetRaidBase(raidId) is not { } raid) return EventPhase.None;
        if (TimeUtility.IsWithinPeriod(raid.StartDate, raid.EndDate)) return EventPhase.Open;
        if (TimeUtility.IsWithinPeriod(raid.EndDate, raid.ResultStartDate)) return EventPhase.Tally;
        return TimeUtility.IsWithinPeriod(raid.ResultStartDate, raid.ResultEndDate) ? EventPhase.Result : EventPhase.None;
    }

    // The parts of a raid, called details. The id of a part is the raid's id and one more digit.

    public static RaidDetailEntity? GetRaidDetail(int raidDetailId) => Rows.RaidDetailList?.Find(row => row.RaidDetailId == raidDetailId);

    public static List<RaidDetailEntity> GetRaidDetailsOf(int raidId, bool includeOutOfPeriod)
    {
        var details = GetRaidDetails().Where(row => row.RaidDetailId / 10 == raidId);
        return [.. details.Where(row => includeOutOfPeriod || TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate))];
    }

    public static RaidDetailEntity? GetCurrentRaidDetail(int raidId) =>
        GetRaidDetailsOf(raidId, includeOutOfPeriod: false).MaxBy(row => row.RaidDetailId);

    /// <summary>Returns which half of a raid this is, or None if the halves don't have separate rankings.</summary>
    public static RaidHalf GetHalf(int raidDetailId)
    {
        var raidId = raidDetailId / 10;
        if (GetRaidBase(raidId) is not { IsSplitRanking: true }) return RaidHalf.None;
        var lastId = GetRaidDetailsOf(raidId, includeOutOfPeriod: true).Max(row => row.RaidDetailId);
        return raidDetailId == lastId ? RaidHalf.SecondHalf : RaidHalf.FirstHalf;
    }

    /// <summary>Couriers who bring a higher score now.</summary>
    public static List<RaidFeatureEntity> GetActiveCharacterBonuses(int raidId) =>
        [.. GetCharacterBonuses().Where(row => row.RaidId == raidId && TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate))];

    // Rewards of the rankings. In their rows "score" is the last rank of a bracket. Some raids give none.

    static bool GivesRankingRewards(int raidId) => GetRaidBase(raidId) is { CanReceiveRankingReward: true };

    public static List<RaidHighScoreRankRewardEntity> GetScoreRewardsOf(int raidId, int? lastRank = null) =>
        FilterRewards(raidId, GetScoreRewards().Where(row => row.RaidId == raidId), lastRank);
    public static List<RaidTotalScoreRankRewardEntity> GetDetailScoreRewardsOfRaid(int raidId, int? lastRank = null) =>
        FilterRewards(raidId, GetDetailScoreRewards().Where(row => row.RaidId == raidId), lastRank);
    public static List<RaidTotalScoreRankRewardEntity> GetDetailScoreRewardsOf(int raidId, int raidDetailId, int? lastRank = null) =>
        FilterRewards(raidId, GetDetailScoreRewards().Where(row => row.RaidDetailId == raidDetailId), lastRank);

    /// <param name="lastRank">The last rank of the bracket whose rewards are returned, or null for all brackets.</param>
    static List<T> FilterRewards<T>(int raidId, IEnumerable<T> rewards, int? lastRank) where T : IRankReward
    {
        if (!GivesRankingRewards(raidId)) return [];
        return [.. rewards.Where(row => lastRank is null || row.Score == lastRank)];
    }

    public static (int First, int Last) GetScoreRewardRange(int raidId, int rank) =>
        RankBrackets.Of(GetScoreRewards().Where(row => row.RaidId == raidId).Select(row => row.Score), rank);
    public static (int First, int Last) GetDetailScoreRewardRange(int raidDetailId, int rank) =>
        RankBrackets.Of(GetDetailScoreRewards().Where(row => row.RaidDetailId == raidDetailId).Select(row => row.Score), rank);

    /// <summary>The raid whose ranking gives an emblem; 0 for none.</summary>
    public static int GetRaidIdOfEmblem(int emblemId)
    {
        if (GetDetailScoreRewards().FirstOrDefault(IsEmblem) is { } reward) return reward.RaidId;
        return GetScoreRewards().FirstOrDefault(IsEmblem)?.RaidId ?? 0;

        bool IsEmblem(IRankReward row) => row.Type == (int)ItemType.Emblem && row.ItemId == emblemId;
    }

    // Bonuses of a battle: of all thresholds that were reached, the highest counts.

    public static int GetMaxDamageBonusScore(long damage) =>
        GetMaxDamageBonuses().Where(row => row.ScoreKey <= damage).MaxBy(row => row.ScoreKey)?.BonusScore ?? 0;
    public static int GetDamageBonusPoint(int stageLevel, long damage)
    {
        var reached = GetDamageBonuses().Where(row => row.StageLevel == stageLevel && row.ScoreKey <= damage);
        return reached.MaxBy(row => row.ScoreKey)?.BonusEventPoint ?? 0;
    }
    public static int GetDefeatBonusPoint(int stageLevel) =>
        Rows.RaidDefeatBonusList?.Find(row => row.StageLevel == stageLevel)?.BonusEventPoint ?? 0;

    /// <param name="seconds">The time that it took to defeat the boss.</param>
    public static decimal GetEarlyTimeBonusRate(float seconds)
    {
        var bonus = GetEarlyTimeBonusRates().Where(row => row.TimeToDefeat >= seconds).MinBy(row => row.TimeToDefeat);
        // Rounded, because since .NET 11, 1.2f is converted to 1.20000004768 instead of 1.2.
        return Math.Round((decimal)(bonus?.Rate ?? 1), 6);
    }
}
