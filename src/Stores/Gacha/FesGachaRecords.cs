namespace Ostra.Stores;

public sealed record FesGachaButtonStateDto(bool HasFesGacha, bool CanPlayFree, int FesGachaId);

public sealed record FesGachaTopDto(int FesGachaId, string StartDate, string EndDate, int FesCoinCount, int TicketCount, string TicketName,
    string VoiceName, bool IsNew);

/// <param name="DrawCount">The player's total number of draws in the festival.</param>
public sealed record FesGachaRewardGaugeDto(IReadOnlyList<FesGachaRewardDto> Rewards, int DrawCount, string AppealRewardText);

/// <param name="Threshold">The number of draws at which the player gets the reward.</param>
public sealed record FesGachaRewardDto(int RewardId, int Threshold, ItemType ItemType, int ItemId, int Amount, ThumbnailDto Item,
    bool IsReached, bool IsNext);

/// <param name="CostBeforeDiscount">The original price, shown struck through; 0 for none.</param>
public sealed record FesGachaPlayButtonDto(int GachaId, int GachaDetailId, string Title, string Description, int DrawCount,
    ItemType CostType, int CostAmount, int CostBeforeDiscount, GachaLimitPlayType LimitType, int LimitCount, string TicketName);

public sealed record FesGachaPlayConfirmDto(int GachaId, int GachaDetailId, int PaidCoins, int FreeCoins, int TicketCount,
    ItemType CostType, int CostAmount, int CostBeforeDiscount,
    string TicketName, string TicketIconName, string TicketUnitName, int DrawCount, GachaLimitPlayType LimitType, int LimitCount,
    int PlayedCount);

/// <summary>How the gauge moves after a draw.</summary>
/// <param name="Steps">The last reward before the draw, those that it has reached, and the next one. The first is null if there was none before.</param>
public sealed record FesGachaGaugeProgressDto(IReadOnlyList<FesGachaRewardDto?> Steps, int AddedDraws, int DrawCount);
