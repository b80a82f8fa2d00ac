using Ostra.Data;

namespace Ostra;

/// <summary>In the Night Ride the bike rides on by itself; this part finds out when it will stop, and why.</summary>
partial class LocalNotifications
{
    const string Story = "story", BikeWash = "bike_wash";

    /// <summary>None when nobody rides, or when the ride ends before.</summary>
    static (string Texts, long Seconds)? NextStopOfNightRide()
    {
        if (IdleEventAPI.GetOpenEvent() is not { IsMaintenance: false } ride || IdleAPI.Find(ride.IdleId) is not { } progress || IdleMileageAPI.Find(ride.IdleId) is not { } mileage) return null;
        var isLimited = progress.CurrentIdleMapType == (int)IdleContentKind.Limited;
        var (chapter, ridden) = isLimited ? (progress.CurrentLimitedChapterId, mileage.MileageLimited) : (progress.CurrentNormalChapterId, mileage.MileageNormal);
        var speed = IdleEventConstants.GetFloat("base_speed_0");
        var ahead = IdleStageAPI.GetStagesOfChapter(ride.IdleId, chapter);
        if (speed <= 0 || ahead.FirstOrDefault(stage => stage.Mileage > ridden) is not { } next) return null;

        var stop = (Texts: Story, Seconds: SecondsTo(next.Mileage));
        var wash = TimeUtility.ParseToSeconds(mileage.BikeWashScheduleAt) - TimeUtility.NowSeconds;
        if (wash >= 1 && wash < stop.Seconds) stop = (BikeWash, wash);
        foreach (var stage in ahead)
            if (IdleStageAPI.GetStageExtra(ride.IdleId, stage.StageId) is { } point && SecondsTo(point.BikeWashOccurMileage) is > 0 and var seconds && seconds < stop.Seconds) stop = (BikeWash, seconds);
        return stop.Seconds > 0 && stop.Seconds < TimeUtility.ParseToSeconds(ride.EndDate) - TimeUtility.NowSeconds ? stop : null;

        long SecondsTo(float distance) => (long)MathF.Ceiling((distance - (float)ridden) / speed);
    }
}
