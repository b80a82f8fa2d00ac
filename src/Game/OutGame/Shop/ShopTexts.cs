namespace Ostra.OutGame.Shop;

/// <summary>Texts that the rows and popups of the shop share. Each kind of row has its own, under the prefix given here.</summary>
static class ShopTexts
{
    public const string Item = "shop-item-cell-view-", Pack = "shop-pack-cell-view-", Exchange = "exchange-item-cell-view-";

    /// <summary>How many are left, and when there are new ones.</summary>
    public static string Remaining(string kind, int limit, int left, ResetPeriod period, string soldOut = "-default",
        string periods = Item + "remain-buy-count-type-")
    {
        var key = kind + "remain-buy-count";
        var count = (limit, left) switch
        {
            (0, _) => LocalizedText.Get(key + "-none"),
            (_, < 1) => LocalizedText.Get(key + soldOut),
            _ => LocalizedText.Format(key, left),
        };
        return count + period switch
        {
            ResetPeriod.Daily => LocalizedText.Get(periods + "daily"),
            ResetPeriod.Weekly => LocalizedText.Get(periods + "weekly"),
            ResetPeriod.Monthly => LocalizedText.Get(periods + "monthly"),
            _ => "",
        };
    }

    public static string Cost(string kind, ItemType cost) => LocalizedText.Get(kind + "cost-item-type-" + cost switch
    {
        ItemType.OstraCoin => "ostra-coin",
        ItemType.Coin => "coin",
        ItemType.FreeCoin => "free-coin",
        ItemType.AllCoin => "all-coin",
        ItemType.MarathonEventPoint => "marathon-event-point",
        ItemType.IdleEventPoint => "idle-event-point",
        ItemType.CollectingItem => "collecting-item",
        _ => "default",
    });

    /// <summary>Returns the name of the currency. For gems it says whether they must be paid or free ones, if that matters.</summary>
    public static string GemLabel(string prefix, ItemType cost) => cost switch
    {
        ItemType.Coin => LocalizedText.Get(prefix + "coin-label"),
        ItemType.FreeCoin => LocalizedText.Get(prefix + "free-coin-label"),
        _ => CurrencyName(cost),
    };

    public static string CurrencyName(ItemType cost, int option = 0) => ItemWords.Find(cost, option)?.Name ?? ExceptionTexts.NoName;
}
