using static Ostra.IdleCharacterState;

namespace Ostra;

/// <summary>What the riders are doing, with the speech balloon, voice and reward that accompany it.</summary>
/// <param name="SubBikeCharacterId">The companion who is with the main rider, or 0.</param>
public sealed record IdleCharacterStateDto(IdleCharacterState State, int SubBikeCharacterId = 0, IdleCourseDto? Course = null,
    string BalloonText = "", string VoiceName = "", IdleRewardBalloonDto? RewardBalloon = null)
{
    public bool IsIdle => State == None;

    public bool AllowsSpeedUp => State is None or EnterSubCharacterForBoostTimeFromPresent or EndBoostTimeEffect or EnterSubCharacterForPresentItem
        or WaitSubCharacterForPresentItem or AcquirePresentItem or ExitSubCharacterFromPresentItem or Exit;
}

public sealed record IdleBikeSpeedDto(IdleBikeSpeed Speed, IdleSpeedChange Change);

/// <summary>One leg of a chapter: a story, a stage or a boss.</summary>
public sealed class IdleCourseDto
{
    public int ChapterId { get; set; }
    public int StageId { get; set; }
    /// <summary>Counted from 1.</summary>
    public int CourseNumber { get; set; }
    public IdleCourseKind Kind { get; set; }
    /// <summary>The distance from the last story or, if there is none before it, from the beginning of the chapter.</summary>
    public int Mileage { get; set; }
    public int StoryId { get; set; }
    public int BossStartStoryId { get; set; }
    /// <summary>Played when the chapter is cleared.</summary>
    public int BossClearStoryId { get; set; }
    public int CharacterUniqId { get; set; }
    public MapNode? MapNode { get; set; }
    public bool IsBoss => Kind == IdleCourseKind.BossStage;
}

public sealed record IdleChapterDto(int ChapterId, string Title, int CurrentCourseNumber, int CourseCount, IdleCourseDto? CurrentCourse);
public sealed record IdleCourseEffectDto(int ChapterNumber, IdleCourseEffectType EffectType, int CurrentCourseNumber, int CourseCount);

public sealed class IdleStoryPlayDto(int storyId, string storyPath, IdleStoryTiming timing)
{
    public int StoryId { get; } = storyId;
    public string StoryPath { get; } = storyPath;
    /// <summary>Whether the story isn't played, as the player knows it from an earlier ride. This only happens with openings.</summary>
    public bool IsKnown { get; init; }
    public IdleStoryTiming Timing { get; } = timing;
    public IdleStoryResult Result { get; set; }
}

/// <summary>A present in a balloon. The ids identify it to the backend.</summary>
/// <param name="BalloonKind">The rider who brings it.</param>
public sealed record IdleRewardBalloonDto(int BalloonKind, int ServerValidateId, int ItemPoolSetId, int TargetId, ItemAmount Item);

/// <summary>How the bike drives at one of its speeds.</summary>
public sealed record IdleSpeedLevelDto(float BaseSpeed, float SpeedUpRate, float Duration, float BoostedSpeed, float Acceleration,
    float Deceleration, float AnimationSpeedRatio)
{
    /// <summary>Returns all speeds, indexed by the values of <see cref="IdleBikeSpeed"/>.</summary>
    public static List<IdleSpeedLevelDto> All() =>
    [
        .. Enum.GetValues<IdleBikeSpeed>().Where(speed => speed != IdleBikeSpeed.Stop).Select(Of),
        new(0, 0, 0, 0, 0, 0, 1),
    ];

    static IdleSpeedLevelDto Of(IdleBikeSpeed speed)
    {
        var level = (int)speed;
        var slow = IdleEventConstants.GetFloat($"base_speed_{level}");
        var rate = IdleEventConstants.GetFloat($"speed_up_rate_{level}");
        var gain = slow * rate - slow;
        return new(slow, rate, level == 0 ? 0 : IdleEventConstants.GetFloat($"base_speed_duration_{level}"), slow * rate,
            gain / IdleEventConstants.GetFloat("speed_acceleration_time", 1),
            -gain / IdleEventConstants.GetFloat("speed_deceleration_time", 1),
            IdleEventConstants.GetFloat($"character_animation_speed_ratio_{level}"));
    }
}

/// <summary>A question how many of an item to use.</summary>
/// <param name="EffectValue">The effect of one item.</param>
public sealed record UseItemConfirmDto(string Title, ItemAmount Item, int OwnedCount, int CurrentValue, int EffectValue);

/// <summary>The opening, a chapter or an ending in the story chart of an event. Lines lead to it from its parents.</summary>
public sealed record StoryChartNodeDto(int ChartId, IReadOnlyList<int> ParentChartIds, int Row, IReadOnlyList<int> StoryIds, string Title,
    string LockText, float ColumnPosition, bool IsUnlocked, bool IsCleared, bool IsCurrent);
