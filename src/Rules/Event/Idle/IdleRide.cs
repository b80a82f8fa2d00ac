namespace Ostra;

/// <summary>
/// Where the bike of a Night Ride is, and what it meets next. It rides on while the game is closed; whoever asks later gets the
/// whole way at once. Everything that needs to know how far the bike comes, a reminder on the device too, asks here.
/// </summary>
public sealed class IdleRide
{
    readonly PlayerIdleRecord _player;
    readonly PlayerIdleMileageRecord _saved;
    readonly float _speed = IdleEventConstants.GetFloat("base_speed_0");
    double? _washPoint;
    double _lastMeeting;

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
        _lastMeeting = saved.LastLotterySubCharacterMileage;
        // One that lies behind the bike was washed off there.
        if (IdleStageAPI.GetStageExtra(player.IdleId, next.StageId) is { } wash && Mileage < wash.BikeWashOccurMileage)
            _washPoint = wash.BikeWashOccurMileage;
    }

    /// <summary>None for who hasn't joined, and where no road is laid.</summary>
    public static IdleRide? Of(int idleId) =>
        IdleAPI.Find(idleId) is { } player && IdleMileageAPI.Find(idleId) is { } saved && NextStop(idleId, ChapterOf(player)) is { } next
        ? new(player, saved, next) : null;

    public IdleContentKind Course { get; }

    /// <summary>The first stop that isn't behind the player.</summary>
    public IdleCourseDto Next { get; }

    /// <summary>Since the last story or chapter.</summary>
    public double Mileage { get; private set; }

    /// <summary>On all roads together.</summary>
    public double TotalMileage { get; private set; }

    /// <summary>The way is booked up to here. Only what books more of it moves this on: a save doesn't.</summary>
    public long Since { get; private set; }

    /// <summary>Mud gathers until then.</summary>
    public long WashAt { get; private set; }

    /// <summary>The bike doesn't move before it has been washed.</summary>
    public bool IsWashDue { get; private set; }

    /// <summary>The stop lies behind the player, or they ride elsewhere.</summary>
    bool IsOver => NextStop(_player.IdleId, ChapterOf(_player))?.StageId != Next.StageId;

    /// <summary>Where it halts next, whatever for.</summary>
    double Halt => _washPoint ?? Next.Mileage;

    static int ChapterOf(PlayerIdleRecord player) => (IdleContentKind)player.CurrentIdleMapType switch
    {
        IdleContentKind.Normal => player.CurrentNormalChapterId,
        IdleContentKind.Limited => player.CurrentLimitedChapterId,
        _ => 0,
    };

    static IdleCourseDto? NextStop(int idleId, int chapterId)
    {
        var stops = IdleStageAPI.GetStagesOfChapter(idleId, chapterId);
        if (stops.Count == 0) return null;
        var finished = IdleCurrentLapStageAPI.GetChapterStages(idleId, chapterId).Where(row => row.IsFinishStage).Select(row => row.StageId)
            .DefaultIfEmpty().Max();
        // Whoever has finished the last one is in another chapter.
        var index = Math.Min(stops.Count(stop => stop.StageId <= finished), stops.Count - 1);
        var next = stops[index];
        return new()
        {
            ChapterId = chapterId, StageId = next.StageId, CourseNumber = index + 1, Kind = (IdleCourseKind)next.StageType,
            Mileage = next.Mileage, StoryId = next.StoryId,
            BossStartStoryId = next.BossStartStoryId, BossClearStoryId = next.BossClearStoryId, CharacterUniqId = next.UniqId,
        };
    }

    /// <summary>What the bike is about, as banners tell it.</summary>
    public EventBannerBadge StatusAt(long now, bool withWayMeanwhile)
    {
        if (!_player.IsShowOpening) return EventBannerBadge.None;
        var mileage = Mileage + (withWayMeanwhile ? WaySince(now) : 0);
        if (IsWashDue || mileage >= _washPoint) return EventBannerBadge.Stop;
        if (mileage >= Next.Mileage) return Next.Kind == IdleCourseKind.Story ? EventBannerBadge.Story : EventBannerBadge.Boss;
        if (now >= WashAt) return EventBannerBadge.Stop;
        return _player.CurrentSpeedUpCount < IdleEventConstants.GetInt("speed_up_max_count") ? EventBannerBadge.None : EventBannerBadge.Max;
    }

    long End => IdleEventAPI.GetEvent(_player.IdleId) is { } ride && TimeUtility.ParseToSeconds(ride.EndDate) is > 0 and var end ? end : long.MaxValue;
    string Purpose => GivenTimeAPI.RideOf(_player.IdleId);

    /// <summary>At its ordinary speed, until it is covered in mud or the event ends. A clock that was set back brings nothing.</summary>
    double WaySince(long now) =>
        IsWashDue ? 0 : (double)_speed * Math.Max(Math.Min(Math.Min(WashAt, End), now) - GivenTimeAPI.Begin(Purpose, Since, now), 0);

    /// <summary>At most to the next halt.</summary>
    double WayAhead(long now) => Math.Min(WaySince(now), Math.Max(Halt - Mileage, 0));

    /// <summary>Whether that way leads to the next stop, though the bike has waited for whatever covers the road.</summary>
    public bool ReachesStop(long now) => Mileage + WayAhead(now) >= Next.Mileage;

    /// <summary>Rides the way of the time since the last frame.</summary>
    /// <returns>The distance.</returns>
    public double CatchUp(long now)
    {
        var way = WayAhead(now);
        if (way > 0) GivenTimeAPI.Note(Purpose, GivenTimeAPI.Begin(Purpose, Since, now) + (long)Math.Round(way / _speed));
        Advance(way, now);
        return way;
    }

    public void Advance(double distance, long now)
    {
        Mileage += distance;
        TotalMileage += distance;
        Since = now;
        IsWashDue |= Mileage >= _washPoint;
    }

    /// <summary>The next stop is still ahead.</summary>
    public bool CanSkip => Mileage < Next.Mileage;

    /// <summary>Ahead to the next stop.</summary>
    /// <returns>The distance.</returns>
    public double Skip(long now)
    {
        var way = Math.Max(Next.Mileage - Mileage, 0);
        Advance(way, now);
        return way;
    }

    /// <summary>Whether it has come so far since somebody last joined that another one may come.</summary>
    public bool MeetsSomebody(double distance)
    {
        if (TotalMileage - _lastMeeting < distance) return false;
        _lastMeeting = TotalMileage;
        return true;
    }

    /// <summary>Whoever goes away now finds the mud still there.</summary>
    public void StopForWash() => IsWashDue = true;

    /// <summary>Clean again, for so many seconds.</summary>
    public void Wash(long now, long interval) => (IsWashDue, _washPoint, Since, WashAt) = (false, null, now, now + interval);

    /// <summary>Who looks after the bike keeps it clean: the next wash moves on.</summary>
    public void Save(long now, long washInterval)
    {
        if (IsOver) return;
        if (StatusAt(now, false) != EventBannerBadge.Stop) WashAt = now + washInterval;
        Store.WithoutSync(() => Store.Change(_saved, row =>
        {
            if (Course == IdleContentKind.Limited) row.MileageLimited = (float)Mileage;
            else row.MileageNormal = (float)Mileage;
            row.TotalMileage = (float)TotalMileage;
            row.LastLotterySubCharacterMileage = (float)_lastMeeting;
            row.LastSaveMileageAt = TimeUtility.FormatDate(Since);
            row.BikeWashScheduleAt = TimeUtility.FormatDate(WashAt);
            row.IsEncountBikeWashMileage = IsWashDue;
        }));
    }

    /// <summary>When it halts if nobody looks after it, and whether for mud.</summary>
    /// <returns>None where it stands already.</returns>
    public (long Seconds, bool IsWash)? NextHalt(long now)
    {
        var (mileage, dirty) = (Mileage + WaySince(now), WashAt - now);
        if (_speed <= 0 || IsWashDue || dirty <= 0 || mileage >= Halt) return null;
        var arrival = (long)Math.Ceiling((Halt - mileage) / _speed);
        return dirty < arrival ? (dirty, true) : (arrival, _washPoint is not null);
    }
}
