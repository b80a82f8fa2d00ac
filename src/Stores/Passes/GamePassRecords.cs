namespace Ostra.Stores;

public enum GamePassErrorKind { Unknown = 0, NonTargetData = 1, Maintenance = 2 }

/// <summary>Whether the passes of one type are listed in place of the types.</summary>
public enum GamePassTopMode { None = 0, Nest = 1 }

/// <summary>What a list marks a pass with. Only the first that applies is shown.</summary>
/// <param name="HasReceivable">Something waits to be collected.</param>
public readonly record struct GamePassMarks(bool IsPremium, bool IsNew, bool HasReceivable, bool IsAllReceived);

/// <summary>A type of passes on the top screen.</summary>
public sealed record GamePassTopBannerDto(int GamePassId, GamePassType PassType, string BannerPath, GamePassMarks Marks);

/// <summary>One of the passes of a type.</summary>
public interface IGamePassNestDto
{
    GamePassMarks Marks { get; }
}

/// <summary>The training of one courier, in all its looks.</summary>
public sealed record CharaTrainingPassNestDto(int GamePassId, int DetailId, string BannerPath, int TargetCharacterCount,
    int OwnedCharacterCount, GamePassMarks Marks) : IGamePassNestDto;

/// <summary>The roads of a region.</summary>
/// <param name="IsUnopened">The player hasn't come there yet.</param>
public sealed record StageClearPassNestDto(int CountryId, string DisplayName, bool IsUnopened, GamePassMarks Marks) : IGamePassNestDto;

/// <summary>What a pass shows now.</summary>
public sealed record GamePassPage(IGamePassViewDto View, IReadOnlyList<GamePassRewardRowDto> Rows);

/// <summary>What the player is told after collecting, or at the end of a pass.</summary>
public enum GamePassNoticeKind
{
    AllRewardsReceived, NormalRewardsCompletedOffer, LastNormalRewardsReceived, PassCompleted, NextPassOffer, NextPassNotice,
    NormalRewardsRemaining,
}

/// <param name="Name">Of the pass on the screen.</param>
/// <param name="NextName">Empty when none follows.</param>
public sealed record GamePassNotice(GamePassNoticeKind Kind, string Name, string NextName);
