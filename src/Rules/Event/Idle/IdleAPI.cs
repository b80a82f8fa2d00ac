namespace Ostra;

/// <summary>The idle events that the player has joined: points, chapters and laps of both courses, speed-ups and fuel.</summary>
public static class IdleAPI
{
    public static IReadOnlyList<PlayerIdleRecord> GetAll() => Player.PlayerIdleList;
    public static PlayerIdleRecord? Find(int idleId) => Player.PlayerIdleList.Find(row => row.IdleId == idleId);
    public static void Save(PlayerIdleRecord row) => Store.Save(row);

    /// <summary>Returns the player's record. The first call joins the event.</summary>
    public static PlayerIdleRecord? GetOrCreate(int idleId)
    {
        if (Find(idleId) is { } joined)
        {
            // If the stored chapter doesn't exist, start again with the first one.
            var first = FirstChapterOf(idleId);
            if (first > 0 && IdleChapterAPI.GetChapter(idleId, joined.CurrentNormalChapterId) is null)
                Change(idleId, row => row.CurrentNormalChapterId = first);
            return joined;
        }
        if (IdleEventAPI.GetEvent(idleId) is not { } idle) return null;
        return Store.Add(new PlayerIdleRecord
        {
            IdleId = idleId, JoinAt = NowText, IdlePoint = idle.FirstEventPoint, TotalAcquiredIdlePoint = idle.FirstEventPoint,
            CurrentIdleMapType = (int)IdleContentKind.Normal, CurrentNormalChapterId = FirstChapterOf(idleId), MileageNormalLap = 1,
            CurrentSpeedUpCount = IdleEventConstants.GetInt("speed_up_max_count"), SpeedUpCountRecoveryAt = NowText,
            WatchMovieRewardBoostTimeCountLastDate = NowText, SpeedAdRecoveryLastDate = NowText,
        });
    }

    static int FirstChapterOf(int idleId) => IdleChapterAPI.GetFirstChapter(idleId, IdleContentKind.Normal)?.ChapterId ?? 0;
    static bool Change(int idleId, Action<PlayerIdleRecord> change) => Store.Change(Find(idleId), change);

    public static int GetMileageLap(int idleId, IdleContentKind kind)
    {
        if (Find(idleId) is not { } idle) return 0;
        return kind == IdleContentKind.Normal ? idle.MileageNormalLap : idle.MileageLimitedLap;
    }

    public static void AddLap(int idleId, IdleContentKind kind, int bossStageId) => Change(idleId, row =>
    {
        if (kind == IdleContentKind.Normal) row.MileageNormalLap++;
        else row.MileageLimitedLap++;
        row.LapBossStageId = bossStageId;
    });
    public static bool SpendIdlePoint(int idleId, int cost) =>
        Find(idleId)?.IdlePoint >= cost && Change(idleId, row => row.IdlePoint -= cost);

    public static void SetCurrentChapter(int idleId, int chapterId) => Change(idleId, row =>
    {
        if (IdleCourseUtility.GetChapterCourseType(chapterId) == IdleContentKind.Limited) row.CurrentLimitedChapterId = chapterId;
        else row.CurrentNormalChapterId = chapterId;
    });

    public static void SetMovieBoostCount(PlayerIdleRecord? row, int count) =>
        Store.Change(row, row =>
        {
            row.WatchMovieRewardBoostTimeCount = count;
            row.WatchMovieRewardBoostTimeCountLastDate = NowText;
        });
    public static void SetSpeedAdRecoveryCount(int idleId, int count) => Change(idleId, row =>
    {
        row.SpeedAdRewardRecoveryCount = count;
        row.SpeedAdRecoveryLastDate = NowText;
    });
    public static void SetLastClear(int idleId, IdleClearType type, int clearId) => Change(idleId, row =>
    {
        row.LastClearType = (int)type;
        row.LastClearId = clearId;
    });
    public static bool SetGasolineCount(int idleId, int count) => Change(idleId, row => row.GasolineCount = count);
    public static bool SetTotalGasolineCount(int idleId, int total) => Change(idleId, row => row.TotalGasolineCount = total);
}

/// <summary>How far the player has ridden on each course.</summary>
public static class IdleMileageAPI
{
    const int HourSeconds = 3600;

    public static IReadOnlyList<PlayerIdleMileageRecord> GetAll() => Player.PlayerIdleMileageList;
    public static PlayerIdleMileageRecord? Find(int idleId) => Player.PlayerIdleMileageList.Find(row => row.IdleId == idleId);

    public static void Save(PlayerIdleMileageRecord? row)
    {
        if (row is not null) Store.Save(row);
    }

    public static PlayerIdleMileageRecord? GetOrCreate(int idleId)
    {
        if (Find(idleId) is { } saved) return saved;
        if (IdleEventAPI.GetEvent(idleId) is null) return null;
        var washInterval = IdleEventConstants.GetInt("bike_wash_interval_range_hour_2") * HourSeconds;
        return Store.Add(new PlayerIdleMileageRecord
        {
            IdleId = idleId, LastSaveMileageAt = NowText, BikeWashScheduleAt = TimeUtility.FormatDate(TimeUtility.NowSeconds + washInterval),
        });
    }

    /// <summary>Starts the ride now, so that the time before this moment doesn't count.</summary>
    public static void SkipElapsedTime(int idleId) => Store.Change(Find(idleId), row => row.LastSaveMileageAt = NowText);

    public static void ResetMileage(int idleId, IdleContentKind kind) => Store.Change(Find(idleId), row =>
    {
        if (kind == IdleContentKind.Limited) row.MileageLimited = 0;
        else if (kind == IdleContentKind.Normal) row.MileageNormal = 0;
    });

    public static void ResetMileageOfStage(int idleId, int stageId) => ResetMileage(idleId, IdleCourseUtility.GetCourseType(stageId));
}
