namespace Ostra;

/// <summary>After some battles, the player may watch an ad for more event points. The number per day is limited.</summary>
public static class EventVideoAds
{
    public static bool Draw(EventKind kind, int id)
    {
        var (limit, chance) = kind switch
        {
            // The key is misspelled in the master data.
            EventKind.Marathon =>
                (MarathonEventConstants.GetFloat("moive_reward_daily_count"), MarathonEventConstants.GetFloat("movie_reward_lottery_rate")),
            EventKind.Raid =>
                (RaidEventConstants.GetFloat("movie_reward_point_daily_count"), RaidEventConstants.GetFloat("movie_reward_lottery_rate")),
            _ => default,
        };
        return WatchedToday(kind, id) < limit && Dice.Effects.Range(0f, 1f) < chance / 100;
    }

    /// <summary>2 doubles the points.</summary>
    public static float RateOf(EventKind kind) => kind switch
    {
        EventKind.Marathon => MarathonEventConstants.GetFloat("movie_reward_bonus_rate"),
        EventKind.Raid => RaidEventConstants.GetFloat("movie_reward_point_bonus_rate"),
        _ => 1,
    };

    public static int WatchedToday(EventKind kind, int id) => kind switch
    {
        EventKind.Marathon when MarathonAPI.Find(id) is { } run =>
            DailyCount.Today(run.WatchMovieRewardCount, run.WatchMovieRewardCountResetDate),
        EventKind.Raid when RaidAPI.Find(id) is { } raid =>
            DailyCount.Today(raid.WatchMovieRewardPointCount, raid.WatchMovieRewardPointCountResetDate),
        _ => 0,
    };

    /// <summary>Counts a watched ad and grants its points, in one transaction.</summary>
    /// <param name="points">The points in addition to those from the battle.</param>
    public static void Reward(EventKind kind, int id, int points) => Store.InTransaction(() =>
    {
        var watched = WatchedToday(kind, id) + 1;
        if (kind == EventKind.Marathon)
        {
            MarathonAPI.SetWatchMovieRewardCount(MarathonAPI.Find(id), watched);
            MarathonAPI.ResetWatchMovieRewardDate(MarathonAPI.Find(id));
        }
        else
        {
            RaidAPI.SetWatchMovieRewardPointCount(RaidAPI.Find(id), watched);
            RaidAPI.ResetWatchMovieRewardPointDate(RaidAPI.Find(id));
        }
        EventPoints.Add(kind, id, points, new(RewardRoute.ResultAdReward));
    });
}
