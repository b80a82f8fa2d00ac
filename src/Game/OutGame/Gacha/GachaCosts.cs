namespace Ostra.OutGame.Gacha;

/// <summary>How the price of a draw looks, wherever it stands.</summary>
static class GachaCosts
{
    /// <summary>Free draws, tickets and paid gems stand out from what anybody can draw at any time.</summary>
    /// <param name="countsPass">A draw that a pass gives counts as well.</param>
    public static bool IsSpecial(IGachaDetailEntity detail, bool countsPass) =>
        GachaAPI.ParseLimitPlayType(detail.LimitPlayType) is var limit && limit != GachaLimitPlayType.None && (countsPass || limit != GachaLimitPlayType.Vip)
        || (ItemType)detail.CostItemType is ItemType.Coin or ItemType.GachaTicket;

    public static Sprite? LoadIcon(IGachaDetailEntity detail, string? ticketIcon) => LoadIcon((ItemType)detail.CostItemType, ticketIcon);

    public static Sprite? LoadIcon(ItemType cost, string? ticketIcon) => cost != ItemType.GachaTicket ? ResourceLoader.LoadItemThumbSprite(cost, 0)
        : string.IsNullOrEmpty(ticketIcon) ? null : ResourceLoader.LoadTicketSprite(ticketIcon);
}
