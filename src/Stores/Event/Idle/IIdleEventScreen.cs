namespace Ostra.Stores;

/// <summary>
/// What the screen of the Night Ride shows in between. Each task ends when the player has seen it; the ride waits that long.
/// </summary>
public interface IIdleEventScreen
{
    Task TellStoryAsync(IdleStoryPlayDto story);

    /// <summary>Stories that the player has heard before, one after another.</summary>
    Task TellAgainAsync(IReadOnlyList<IdleStoryPlayDto> stories);

    /// <summary>The main road was ridden to an end, and begins anew.</summary>
    Task ShowLapAsync(int lap, string chapter, bool isChartComplete);

    Task ShowCourseEffectAsync(IdleCourseEffectDto effect);

    /// <param name="courier">Who has opened it.</param>
    Task ShowLimitedCourseOpenAsync(string courier);
    Task ShowLimitedCourseClearAsync();

    /// <summary>Points from the way that was ridden without the player, and a film for more.</summary>
    /// <param name="adRewardPoints">What the film adds.</param>
    /// <param name="adRewardRate">2 doubles them.</param>
    Task OfferPoolPointsAsync(int points, int adRewardPoints, float adRewardRate);
}
