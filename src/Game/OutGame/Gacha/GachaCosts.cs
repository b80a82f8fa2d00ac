namespace Ostra.OutGame.Gacha;

/// <summary>How the price of a draw is displayed, on buttons as well as in popups.</summary>
static class GachaCosts
{
    /// <summary>Whether a draw stands out from those that are always available: limited draws do, and those for tickets or paid gems.</summary>
    /// <param name="countsPass">Whether draws that a pass gives stand out, too.</param>
    public static bool IsSpecial(ItemType cost, GachaLimitPlayType limit, bool countsPass)
    {
        if (cost is ItemType.Coin or ItemType.GachaTicket) return true;
        return limit is GachaLimitPlayType.DailyCount or GachaLimitPlayType.TotalCount || countsPass && limit == GachaLimitPlayType.Vip;
    }

    public static Sprite? LoadIcon(ItemType cost, string? ticketIcon)
    {
        if (cost != ItemType.GachaTicket) return ResourceLoader.LoadItemThumbSprite(cost, 0);
        return string.IsNullOrEmpty(ticketIcon) ? null : ResourceLoader.LoadTicketSprite(ticketIcon);
    }

    /// <summary>Says whether free or paid gems are needed; empty where that makes no difference.</summary>
    public static string PaidLabel(ItemType cost) => cost switch
    {
        ItemType.FreeCoin => LocalizedText.Get("gacha-play-button-paid-label-free-coin"),
        ItemType.Coin => LocalizedText.Get("gacha-play-button-paid-label-coin"),
        _ => "",
    };
}
