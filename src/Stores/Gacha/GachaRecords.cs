namespace Ostra.Stores;

/// <summary>The gacha that the screen shows.</summary>
/// <param name="Details">The ways to draw; for a step-up gacha, all its steps.</param>
/// <param name="CurrentStep">0 for a gacha without steps.</param>
/// <param name="SelectedRewardItemId">The courier chosen for the stamp card; 0 if the player hasn't chosen yet.</param>
/// <param name="VipStatus">Whether the draw that VIP passes give is available.</param>
public sealed record GachaDetailViewDto(GachaBaseEntity Gacha, IReadOnlyList<IGachaDetailEntity> Details, int CurrentStep,
    bool HasTicketMaster, GachaTicketEntity? Ticket,
    bool CanSelectStampCharacter, int SelectedRewardItemId, bool HasPaidCoinCost, GachaPlayState VipStatus);

/// <param name="Ticket">Null if the draw isn't paid with tickets.</param>
public sealed record GachaPlayButtonDto(IGachaDetailEntity Detail, GachaTicketEntity? Ticket, IReadOnlyList<GachaStampEntity> StampRewards,
    PlayerGachaStampRecord? PlayerStamp, int LimitCount);

public sealed record GachaPlayConfirmDto(GachaBaseEntity Gacha, IGachaDetailEntity Detail,
    IReadOnlyList<GachaStepupDetailEntity> StepDetails, PlayerGachaStepupRecord? PlayerStepUp,
    int PaidCoins, int FreeCoins, int TicketCount, int LimitCount, int PlayedCount, string TicketName, string TicketIconName,
    string TicketItemName, string TicketUnitName, GachaPlayState Status)
{
    public bool CanPlay => Status == GachaPlayState.CanPlay;
}

public sealed record GachaHistoryDto(ThumbnailDto Thumbnail, string ItemName, string GachaTitle, string DateText);

/// <summary>The courier chosen for the stamp card.</summary>
public sealed record GachaStampSelectedRewardDto(ItemType ItemType, int ItemId, int Rarity);
