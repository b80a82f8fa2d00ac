namespace Ostra.Stores;

/// <summary>The gacha that the screen shows.</summary>
/// <param name="Details">Of a step-up gacha all steps.</param>
/// <param name="CurrentStep">0 for a gacha without steps.</param>
/// <param name="SelectedRewardItemId">Whom the stamp card will bring; 0 while nobody is chosen.</param>
/// <param name="VipStatus">Of the draw that VIP passes give.</param>
public sealed record GachaDetailViewDto(GachaBaseEntity Gacha, IReadOnlyList<IGachaDetailEntity> Details, int CurrentStep,
    bool HasTicketMaster, GachaTicketEntity? Ticket,
    bool CanSelectStampCharacter, int SelectedRewardItemId, bool HasPaidCoinCost, GachaPlayState VipStatus);

/// <param name="Ticket">None when it isn't paid with tickets.</param>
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

/// <summary>Whom the stamp card will bring.</summary>
public sealed record GachaStampSelectedRewardDto(ItemType ItemType, int ItemId, int Rarity);
