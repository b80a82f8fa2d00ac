namespace Ostra;

/// <summary>How the player's own level rises.</summary>
public static class UserLevelMasterAPI
{
    static OutGameMasterContainer Rows => DataContainers.Instance.Outgame;

    public static IReadOnlyList<UserExpEntity> GetLevels() => Rows.UserExpList.OrEmpty();
    public static IReadOnlyList<UserLevelMaxEntity> GetLevelCaps() => Rows.UserLevelMaxList.OrEmpty();

    /// <summary>The highest level that the player can reach. It rises with updates of the game. Without an entry there is no limit.</summary>
    public static int GetLevelCap() => Rows.UserLevelMaxList?.Find(row => row.IsOpen())?.Level ?? int.MaxValue;

    /// <param name="exp">The total experience ever earned.</param>
    public static int GetLevelFromExp(long exp)
    {
        var level = Rows.UserExpList?.FindLast(row => row.NeedExp <= exp)?.Level ?? 1;
        return Math.Min(level, GetLevelCap());
    }

    public static int GetNeedExp(int level) => Rows.UserExpList?.Find(row => row.Level == level)?.NeedExp ?? 0;

    /// <summary>
    /// Returns the experience needed for each level, from <paramref name="level"/> up to
    /// the next level of a player who has earned <paramref name="exp"/>.
    /// </summary>
    public static List<int> GetNeedExpsBetween(int level, long exp)
    {
        var top = (long)GetLevelFromExp(exp) + 1;
        return [.. GetLevels().Where(row => row.Level >= level && row.Level <= top).Select(row => row.NeedExp)];
    }
}

public static class UserLevelPassMasterAPI
{
    static OutGameMasterContainer Rows => DataContainers.Instance.Outgame;

    public static IReadOnlyList<UserLevelPassBaseEntity> GetPasses() => Rows.UserLevelPassBaseList.OrEmpty();
    public static IReadOnlyList<UserLevelPassRewardEntity> GetRewards() => Rows.UserLevelPassRewardList.OrEmpty();
    public static List<UserLevelPassBaseEntity> GetOpenPasses() =>
        [.. GetPasses().Where(row => TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate))];
    public static UserLevelPassBaseEntity? GetPass(int passId) => Rows.UserLevelPassBaseList?.Find(row => row.UserLevelPassId == passId);
    /// <summary>Ids may have gaps.</summary>
    public static UserLevelPassBaseEntity? GetPassAfter(int passId) =>
        GetPasses().Where(pass => pass.UserLevelPassId > passId).MinBy(pass => pass.UserLevelPassId);
    public static UserLevelPassBaseEntity? GetPassBefore(int passId) =>
        GetPasses().Where(pass => pass.UserLevelPassId < passId).MaxBy(pass => pass.UserLevelPassId);
    public static UserLevelPassBaseEntity? GetPassByIap(int iapId) => Rows.UserLevelPassBaseList?.Find(row => row.IapId == iapId);
    public static UserLevelPassBaseEntity? GetLatestPass() => GetPasses().MaxBy(row => row.UserLevelPassId);
    public static List<UserLevelPassRewardEntity> GetRewardsOfPass(int passId) =>
        [.. GetRewards().Where(row => row.UserLevelPassId == passId)];

    public static int GetReachedRewardLevel(int passId, int userLevel) =>
        GetRewardsOfPass(passId).FindLast(row => row.Level <= userLevel)?.Level ?? 1;
    public static int GetNextRewardLevel(int passId, int userLevel) =>
        GetRewardsOfPass(passId).Find(row => row.Level > userLevel)?.Level ?? 1;
    public static int GetMaxRewardLevel(int passId) => GetRewardsOfPass(passId).Select(row => row.Level).DefaultIfEmpty().Max();
}
