namespace Ostra.Stores;

/// <summary>What the idle event's screen shows at the model's request. Each task completes when the player has seen it.</summary>
public interface IIdleEventScreen
{
    Task PlayStoryAsync(IdleStoryPlayDto story);

    /// <summary>Plays stories that the player has seen before, one after another.</summary>
    Task ReplayStoriesAsync(IReadOnlyList<IdleStoryPlayDto> stories);

    /// <summary>Shows that the normal course was completed and begins again.</summary>
    Task ShowLapAsync(int lap, string chapter, bool isChartComplete);

    Task ShowCourseEffectAsync(IdleCourseEffectDto effect);

    /// <param name="courier">The courier who has opened the course.</param>
    Task ShowLimitedCourseOpenAsync(string courier);
    Task ShowLimitedCourseClearAsync();

    /// <summary>Shows the points earned while the player was away, and offers an ad for more.</summary>
    /// <param name="adRewardPoints">The additional points for watching the ad.</param>
    /// <param name="adRewardRate">The factor that the ad applies to the points, such as 2.</param>
    Task OfferPoolPointsAsync(int points, int adRewardPoints, float adRewardRate);
}
