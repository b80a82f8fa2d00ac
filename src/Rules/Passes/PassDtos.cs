/*
 * Carries values for showing the event, stage clear, user level, training and VIP passes. The
 * records hold finished values, such as the state of each reward; only a few properties derive
 * something from them, and none of them reads player or master data.
 */
namespace Ostra;

// Event pass

public sealed record EventPassDto(int EventPassId, EventKind GameEventType, string StartDate, string EndDate, int CurrentLevel,
    int PointInLevel, int NextLevel, int PointsPerLevel, int ReceivableCount, bool IsPremium, int PremiumPrice, bool IsMaintenance);

// Rewards for cleared stages, levels and training; each step has a free and a premium one

public sealed record StageClearPassRewardDto(int StageClearPassRewardId, ThumbnailDto Thumbnail, int Amount, PassRewardState State);

/// <param name="IsNextCleared">False on the last row.</param>
public sealed record StageClearPassRowDTO(int StageClearPassId, string MapName, bool IsLast, bool IsCleared, bool IsNextCleared,
    StageClearPassRewardDto FreeReward, StageClearPassRewardDto PremiumReward);

/// <summary>
/// The counts and flags below are worked out from Rows on each access.
/// </summary>
public sealed record StageClearPassDto(int StageClearPassId, int CountryId, string CountryName, string AreaName,
    IReadOnlyList<StageClearPassRowDTO> Rows, bool IsPremiumPurchased, int PremiumPrice)
{
    public int RowCount => Rows.Count;
    /// <summary>
    /// Counts free rewards only. A row thus counts once, and whether the premium track was bought
    /// makes no difference.
    /// </summary>
    public int UnlockedCount => Rows.Count(row => row.FreeReward.State is PassRewardState.Receivable or PassRewardState.Received);
    /// <summary>
    /// One receivable reward on either track is enough; an empty list gives false.
    /// </summary>
    public bool HasReceivable =>
        Rows.Any(row => row.FreeReward.State == PassRewardState.Receivable || row.PremiumReward.State == PassRewardState.Receivable);
}

/// <summary>
/// Carries no rows, so CanReceive has to be worked out by whoever creates it.
/// </summary>
public sealed record StageClearPassToggleDTO(int StageClearPassId, string AreaName, bool CanReceive);

public sealed record UserLevelPassRewardDto(int Level, int UserLevelPassRewardId, ThumbnailDto Thumbnail, int Amount, int ValidateId,
    PassRewardState State, int PassId);

/// <summary>
/// Unlike the reward of a user level pass, it also names the detail, because the player's records
/// are matched by detail and reward id together.
/// </summary>
public sealed record GamePassRewardDto(int Level, int GamePassDetailId, int GamePassRewardId, ThumbnailDto Thumbnail, int Amount,
    int ValidateId, PassRewardState State, int PassId);

public sealed record GamePassRewardRowDto(GamePassType GamePassType, int GamePassDetailId, int CurrentLevel, int Level, bool IsMaxLevel,
    GamePassRewardDto FreeReward, GamePassRewardDto PremiumReward, int Price)
{
    /// <summary>
    /// At CurrentLevel 5 the row of level 5 is reached but not passed; it is passed from level 6
    /// on.
    /// </summary>
    public bool IsReached => CurrentLevel >= Level;
    public bool IsPassed => CurrentLevel > Level;
}

// VIP passes

public sealed record VipPassAppealDto(int GoldPassId, VipPassType PassType, bool IsDue, string HeaderImageName, string BannerImageName,
    IReadOnlyList<(ThumbnailDto Thumbnail, int Amount)> Rewards, bool IsMaintenance);

/// <summary>
/// Tells which kind of row a VipPassRewardRowDto is.
/// </summary>
public enum VipPassRowKind { Description = 0, Reward = 1, Repeater = 2 }

/// <param name="PassNames">The names of all passes that count together.</param>
/// <param name="GroupPurchaseCount">The number of purchases of all these passes.</param>
public sealed record VipPassRewardRowDto(VipPassRowKind RowKind, string PassNames, string Description, int PurchaseCount,
    int GroupPurchaseCount, IReadOnlyList<(ThumbnailDto Thumbnail, int Amount)> Rewards);
