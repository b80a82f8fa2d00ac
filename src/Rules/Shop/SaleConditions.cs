namespace Ostra;

/// <summary>What the shop asks of a player before it offers something.</summary>
static class SaleConditions
{
    /// <summary>
    /// Whether the condition starts a sale for this player only, which ends after a certain time. GachaGetChara
    /// does this, too, but isn't included, because that sale starts when the courier is drawn.
    /// </summary>
    public static bool IsTimed(this ShopAppealCondition condition) =>
        condition is ShopAppealCondition.GameStart or ShopAppealCondition.StageClear or ShopAppealCondition.LoginCount;

    public static bool IsMet(this ShopAppealCondition condition, int parameter) => condition switch
    {
        ShopAppealCondition.HavePurchased => ReceiptAPI.HasPaidPurchase(),
        ShopAppealCondition.NeverPurchased => !ReceiptAPI.HasPaidPurchase(),
        ShopAppealCondition.DeckRankUp => DeckRankAPI.GetCurrentRank() >= parameter,
        _ => true,
    };

    /// <param name="max">0 for any number.</param>
    public static bool HasLeft(int max, int bought) => max == 0 || bought < max;
}
