namespace Ostra;

/// <summary>
/// Calculates where the bike of the idle event is, and what it reaches next. The ride goes on while the game is closed: the distance
/// for that time is added later. Everything that depends on the bike's position uses this class, even reminders on the device.
/// </summary>
public sealed class IdleRide
{
    readonly PlayerIdleRecord _player;
    readonly PlayerIdleMileageRecord _saved;
    readonly float _speed = IdleEventConstants.GetFloat("base_speed_0");
    double? _washMileage;
    double _lastMeetingMileage;

    IdleRide(PlayerIdleRecord player, PlayerIdleMileageRecord saved, IdleCourseDto next)
    {
        _player = player;
        _saved = saved;
        Next = next;
        Course = (IdleContentKind)player.CurrentIdleMapType;
        Mileage = Course == IdleContentKind.Limited ? saved.MileageLimited : saved.MileageNormal;
        TotalMileage = saved.TotalMileage;
        Since = TimeUtility.ParseToSeconds(saved.LastSaveMileageAt);
        WashAt = TimeUtility.ParseToSeconds(saved.BikeWashScheduleAt);
        IsWashDue = saved.IsEncountBikeWashMileage;
        _lastMeetingMileage = saved.LastLotterySubCharacterMileage;
        // Only set a wash point that is still ahead. At an earlier one, the bike has been washed, or waits to be washed (IsWashDue).
        if (IdleStageAPI.GetStageExtra(player.IdleId, next.StageId) is { } wash && Mileage < wash.BikeWashOccurMileage)
            _washMileage = wash.BikeWashOccurMileage;
    }

    /// <summary>Returns null if the player hasn't joined the event, or if their chapter has no stages.</summary>
    public static IdleRide? Of(int idleId)
    {
        if (IdleAPI.Find(idleId) is not { } player || IdleMileageAPI.Find(idleId) is not { } saved) return null;
        return FindNextStop(idleId, ChapterOf(player)) is { } next ? new(player, saved, next) : null;
    }

    public IdleContentKind Course { get; }

    /// <summary>The first stop that isn't behind the player.</summary>
    public IdleCourseDto Next { get; }

    /// <summary>The distance since the last story or chapter.</summary>
    public double Mileage { get; private set; }

    /// <summary>The distance on all courses together.</summary>
    public double TotalMileage { get; private set; }

    /// <summary>The time up to which the ride has been counted. Saving the ride doesn't change it.</summary>
    public long Since { get; private set; }

    /// <summary>The time at which the bike is so muddy that it stops.</summary>
    public long WashAt { get; private set; }

    /// <summary>Whether the bike waits to be washed.</summary>
    public bool IsWashDue { get; private set; }

    /// <summary>Whether the player has finished the stop meanwhile, or rides on the other course.</summary>
    bool IsOver => FindNextStop(_player.IdleId, ChapterOf(_player))?.StageId != Next.StageId;

    /// <summary>The position at which the bike stops next, be it for a wash or for <see cref="Next"/>.</summary>
    double StopMileage => _washMileage ?? Next.Mileage;

    static int ChapterOf(PlayerIdleRecord player) => (IdleContentKind)player.CurrentIdleMapType switch
    {
        IdleContentKind.Normal => player.CurrentNormalChapterId,
        IdleContentKind.Limited => player.CurrentLimitedChapterId,
        _ => 0,
    };

    static IdleCourseDto? FindNextStop(int idleId, int chapterId)
    {
        var stops = IdleStageAPI.GetStagesOfChapter(idleId, chapterId);
        if (stops.Count == 0) return null;
        var finished = IdleCurrentLapStageAPI.GetChapterStages(idleId, chapterId).Where(row => row.IsFinishStage).Select(row => row.StageId)
            .DefaultIfEmpty().Max();
        // Finishing the last stop ends the chapter, so the current chapter always has an unfinished stop.
        var index = Math.Min(stops.Count(stop => stop.StageId <= finished), stops.Count - 1);
        var next = stops[index];
        return new()
        {
            ChapterId = chapterId, StageId = next.StageId, CourseNumber = index + 1, Kind = (IdleCourseKind)next.StageType,
            Mileage = next.Mileage, StoryId = next.StoryId,
            BossStartStoryId = next.BossStartStoryId, BossClearStoryId = next.BossClearStoryId, CharacterUniqId = next.UniqId,
        };
    }

    /// <summary>
    /// Returns what the bike has stopped for: Stop for a wash, Story for a story, Boss for any battle.
    /// While it is riding, returns Max if the stock of speed-ups is full, otherwise None.
    /// </summary>
    /// <param name="includeTimeSinceUpdate">Whether to include the distance since the last update.</param>
    public EventBannerBadge StatusAt(long now, bool includeTimeSinceUpdate)
    {
        if (!_player.IsShowOpening) return EventBannerBadge.None;
        var mileage = Mileage + (includeTimeSinceUpdate ? DistanceSinceUpdate(now) : 0);
        if (IsWashDue || mileage >= _washMileage) return EventBannerBadge.Stop;
        if (mileage >= Next.Mileage) return Next.Kind == IdleCourseKind.Story ? EventBannerBadge.Story : EventBannerBadge.Boss;
        if (now >= WashAt) return EventBannerBadge.Stop;
        return _player.CurrentSpeedUpCount < IdleEventConstants.GetInt("speed_up_max_count") ? EventBannerBadge.None : EventBannerBadge.Max;
    }

    long EventEnd
    {
        get
        {
            if (IdleEventAPI.GetEvent(_player.IdleId) is not { } ride) return long.MaxValue;
            var end = TimeUtility.ParseToSeconds(ride.EndDate);
            return end > 0 ? end : long.MaxValue;
        }
    }

    string GivenTimeKey => GivenTimeAPI.RideOf(_player.IdleId);

    /// <summary>
    /// Returns the distance ridden since the last update. The bike rides at its basic speed until it is
    /// covered in mud or the event ends. If the clock was set back, the same time doesn't count twice.
    /// </summary>
    double DistanceSinceUpdate(long now)
    {
        if (IsWashDue) return 0;
        var end = Math.Min(Math.Min(WashAt, EventEnd), now);
        var seconds = Math.Max(end - GivenTimeAPI.Begin(GivenTimeKey, Since, now), 0);
        return (double)_speed * seconds;
    }

    /// <summary>Returns the distance ridden since the last update, but at most the distance to where the bike stops next.</summary>
    double DistanceUntilStop(long now) => Math.Min(DistanceSinceUpdate(now), Math.Max(StopMileage - Mileage, 0));

    /// <summary>Whether the bike reaches the next stop as soon as the time since the last update is counted.</summary>
    public bool ReachesStop(long now) => Mileage + DistanceUntilStop(now) >= Next.Mileage;

    /// <summary>Advances the ride by the time since the last update.</summary>
    /// <returns>The distance.</returns>
    public double CatchUp(long now)
    {
        var way = DistanceUntilStop(now);
        if (way > 0) GivenTimeAPI.MarkGiven(GivenTimeKey, GivenTimeAPI.Begin(GivenTimeKey, Since, now) + (long)Math.Round(way / _speed));
        Advance(way, now);
        return way;
    }

    public void Advance(double distance, long now)
    {
        Mileage += distance;
        TotalMileage += distance;
        Since = now;
        IsWashDue |= Mileage >= _washMileage;
    }

    /// <summary>Whether the next stop is still ahead.</summary>
    public bool CanSkip => Mileage < Next.Mileage;

    /// <summary>Moves the bike to the next stop.</summary>
    /// <returns>The distance.</returns>
    public double Skip(long now)
    {
        var way = Math.Max(Next.Mileage - Mileage, 0);
        Advance(way, now);
        return way;
    }

    /// <summary>
    /// Whether the bike has covered this distance since this method last returned true. If so, a companion may join.
    /// </summary>
    public bool MeetsSomebody(double distance)
    {
        if (TotalMileage - _lastMeetingMileage < distance) return false;
        _lastMeetingMileage = TotalMileage;
        return true;
    }

    /// <summary>Stops the bike for a wash. This stays so if the player leaves now.</summary>
    public void StopForWash() => IsWashDue = true;

    /// <summary>Marks the bike as washed. The next wash is due after the interval, in seconds.</summary>
    public void Wash(long now, long interval)
    {
        IsWashDue = false;
        _washMileage = null;
        Since = now;
        WashAt = now + interval;
    }

    /// <summary>Saves the ride. As long as the player watches, the bike doesn't get muddy with time: each save puts off the next wash.</summary>
    public void Save(long now, long washInterval)
    {
        if (IsOver) return;
        if (StatusAt(now, false) != EventBannerBadge.Stop) WashAt = now + washInterval;
        Store.WithoutSync(() => Store.Change(_saved, row =>
        {
            if (Course == IdleContentKind.Limited) row.MileageLimited = (float)Mileage;
            else row.MileageNormal = (float)Mileage;
            row.TotalMileage = (float)TotalMileage;
            row.LastLotterySubCharacterMileage = (float)_lastMeetingMileage;
            row.LastSaveMileageAt = TimeUtility.FormatDate(Since);
            row.BikeWashScheduleAt = TimeUtility.FormatDate(WashAt);
            row.IsEncountBikeWashMileage = IsWashDue;
        }));
    }

    /// <summary>Returns in how many seconds the bike will stop if the player doesn't come back, and whether for a wash.</summary>
    /// <returns>Null if the bike has stopped already.</returns>
    public (long Seconds, bool IsWash)? GetNextStop(long now)
    {
        var mileage = Mileage + DistanceSinceUpdate(now);
        var dirty = WashAt - now;
        if (_speed <= 0 || IsWashDue || dirty <= 0 || mileage >= StopMileage) return null;
        var arrival = (long)Math.Ceiling((StopMileage - mileage) / _speed);
        return dirty < arrival ? (dirty, true) : (arrival, _washMileage is not null);
    }
}
