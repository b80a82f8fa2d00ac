namespace Ostra.Stores;

public enum GamePassErrorKind { Unknown = 0, NonTargetData = 1, Maintenance = 2 }

/// <summary>What the top screen lists: all types of passes (None), or the passes of one type (Nest).</summary>
public enum GamePassTopMode { None = 0, Nest = 1 }

/// <summary>The marks of a pass in a list. Besides the one for premium passes, only the first that applies is shown.</summary>
/// <param name="HasReceivable">Whether there are rewards to collect.</param>
public readonly record struct GamePassMarks(bool IsPremium, bool IsNew, bool HasReceivable, bool IsAllReceived);

/// <summary>A type of passes on the top screen.</summary>
public sealed record GamePassTopBannerDto(int GamePassId, GamePassType PassType, string BannerPath, GamePassMarks Marks);

/// <summary>One of the passes of a type.</summary>
public interface IGamePassNestDto
{
    GamePassMarks Marks { get; }
}

/// <summary>The pass for training one courier, in whatever outfit.</summary>
public sealed record CharaTrainingPassNestDto(int GamePassId, int DetailId, string BannerPath, int TargetCharacterCount,
    int OwnedCharacterCount, GamePassMarks Marks) : IGamePassNestDto;

/// <summary>The passes for the stages of one region.</summary>
/// <param name="IsUnopened">Whether the player hasn't been there yet.</param>
public sealed record StageClearPassNestDto(int CountryId, string DisplayName, bool IsUnopened, GamePassMarks Marks) : IGamePassNestDto;

/// <summary>The current contents of a pass's page.</summary>
public sealed record GamePassPage(IGamePassViewDto View, IReadOnlyList<GamePassRewardRowDto> Rows);

/// <summary>What the player is told after collecting, at the end of a pass, or when they try to turn to the next one.</summary>
public enum GamePassNoticeKind
{
    AllRewardsReceived, NormalRewardsCompletedOffer, LastNormalRewardsReceived, PassCompleted, NextPassOffer, NextPassNotice,
    NormalRewardsRemaining,
}

/// <param name="Name">The name of the player's current pass or, for AllRewardsReceived, of the one just completed.</param>
/// <param name="NextName">The name of the next pass, or empty if there is none.</param>
public sealed record GamePassNotice(GamePassNoticeKind Kind, string Name, string NextName);
