namespace Ostra.Stores;

public sealed record FesGachaButtonStateDto(bool HasFesGacha, bool CanPlayFree, int FesGachaId);

public sealed record FesGachaTopDto(int FesGachaId, string StartDate, string EndDate, int FesCoinCount, int TicketCount, string TicketName,
    string VoiceName, bool IsNew);

/// <param name="DrawCount">All that the player has drawn in the festival.</param>
public sealed record FesGachaRewardGaugeDto(IReadOnlyList<FesGachaRewardDto> Rewards, int DrawCount, string AppealRewardText);

/// <param name="Threshold">The draw that brings it.</param>
public sealed record FesGachaRewardDto(int RewardId, int Threshold, ItemType ItemType, int ItemId, int Amount, ThumbnailDto Item,
    bool IsReached, bool IsNext);

/// <param name="CostBeforeDiscount">Struck through when above 0.</param>
public sealed record FesGachaPlayButtonDto(int GachaId, int GachaDetailId, string Title, string Description, int DrawCount,
    ItemType CostType, int CostAmount, int CostBeforeDiscount, GachaLimitPlayType LimitType, int LimitCount, string TicketName);

public sealed record FesGachaPlayConfirmDto(int GachaId, int GachaDetailId, int PaidCoins, int FreeCoins, int TicketCount,
    ItemType CostType, int CostAmount, int CostBeforeDiscount,
    string TicketName, string TicketIconName, string TicketUnitName, int DrawCount, GachaLimitPlayType LimitType, int LimitCount,
    int PlayedCount);

/// <summary>How the gauge moves after a draw.</summary>
/// <param name="Steps">The reward before it, those that were reached, and the one that comes next. The first one is none at the
/// beginning.</param>
public sealed record FesGachaGaugeProgressDto(IReadOnlyList<FesGachaRewardDto?> Steps, int AddedDraws, int DrawCount);
