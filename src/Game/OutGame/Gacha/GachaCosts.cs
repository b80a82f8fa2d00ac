namespace Ostra.OutGame.Gacha;

/// <summary>How the price of a draw looks, wherever it stands.</summary>
static class GachaCosts
{
    /// <summary>Free draws, tickets and paid gems stand out from what anybody can draw at any time.</summary>
    /// <param name="countsPass">A draw that a pass gives counts as well.</param>
    public static bool IsSpecial(ItemType cost, GachaLimitPlayType limit, bool countsPass) =>
        limit is GachaLimitPlayType.DailyCount or GachaLimitPlayType.TotalCount || countsPass && limit == GachaLimitPlayType.Vip
        || cost is ItemType.Coin or ItemType.GachaTicket;

    public static Sprite? LoadIcon(ItemType cost, string? ticketIcon) => cost != ItemType.GachaTicket
        ? ResourceLoader.LoadItemThumbSprite(cost, 0)
        : string.IsNullOrEmpty(ticketIcon) ? null : ResourceLoader.LoadTicketSprite(ticketIcon);

    /// <summary>Which of a player's gems are meant, where it matters.</summary>
    public static string PaidLabel(ItemType cost) => cost switch
    {
        ItemType.FreeCoin => LocalizedText.Get("gacha-play-button-paid-label-free-coin"),
        ItemType.Coin => LocalizedText.Get("gacha-play-button-paid-label-coin"),
        _ => "",
    };
}
