namespace Ostra;

/// <summary>Which offers were advertised to the player, and which still wait to be shown on the gacha's page.</summary>
public static class ShopAppealAPI
{
    static List<PlayerShopAppealRecord> Rows => Player.PlayerShopAppealList;

    public static IReadOnlyList<PlayerShopAppealRecord> GetAll() => Rows;

    /// <param name="isCoin">True for an offer of coins, false for one of packs.</param>
    public static PlayerShopAppealRecord? Find(bool isCoin, int offerId) =>
        Rows.Find(row => row.IsCoin == isCoin && row.ShopItemId == offerId);
    public static PlayerShopAppealRecord? FindByType(ShopAppealKind kind, int offerId) =>
        Find(kind == ShopAppealKind.ShopCurrency, offerId);
    public static List<PlayerShopAppealRecord> ListNeedingGachaTopAppeal() => Rows.FindAll(row => row.IsNeedAppealGachaTop);

    public static PlayerShopAppealRecord Create(ShopAppealKind kind, int offerId, DateTime start) => Store.Add(new PlayerShopAppealRecord
    {
        ShopItemId = offerId, IsCoin = kind == ShopAppealKind.ShopCurrency, AppealStartedTime = TimeUtility.ToSeconds(start),
        LatestAppealDate = "",
        IsNeedAppealGachaTop = kind is ShopAppealKind.ShopPackGachaGetChara or ShopAppealKind.ShopPackGachaGetSkinVoiceChara,
    });

    /// <summary>Advertises a pack that goes with a courier, even if it was advertised before.</summary>
    public static void Show(ShopAppealKind kind, int offerId)
    {
        if (FindByType(kind, offerId) is null) Create(kind, offerId, TimeUtility.Now);
        else SetNeedGachaTopAppeal(kind, offerId);
    }

    /// <returns>False if the offer isn't advertised.</returns>
    public static bool MarkShown(bool isCoin, int offerId) => Store.Change(Find(isCoin, offerId), row =>
    {
        row.AppealedCount++;
        row.LatestAppealDate = NowText;
    });

    public static void MarkCheckedByButton(bool isCoin, int offerId)
    {
        if (Find(isCoin, offerId) is { IsCheckedByButton: false } appeal) Store.Change(appeal, row => row.IsCheckedByButton = true);
    }

    public static void SetNeedGachaTopAppeal(ShopAppealKind kind, int offerId) => Need(kind, offerId, true);
    public static void ClearNeedGachaTopAppeal(ShopAppealKind kind, int offerId) => Need(kind, offerId, false);

    static void Need(ShopAppealKind kind, int offerId, bool isNeeded) =>
        Store.Change(FindByType(kind, offerId), row => row.IsNeedAppealGachaTop = isNeeded);

    /// <summary>Stops showing offers on the gacha page once they can no longer be bought.</summary>
    public static void ClearEndedGachaTopAppeals()
    {
        var ended = Rows.FindAll(row => !row.IsCoin && row.IsNeedAppealGachaTop && IsOver(row.ShopItemId));
        Store.ChangeList(ended, row => row.IsNeedAppealGachaTop = false);
    }

    static bool IsOver(int shopPackId)
    {
        if (ShopPackMasterAPI.GetPack(shopPackId) is not { } pack || ShopPackAPI.Find(shopPackId) is not { } record) return true;
        var isSoldOut = pack.MaxBuyableCount != 0 && record.BuyCount >= pack.MaxBuyableCount;
        if (isSoldOut || ShopPackMasterAPI.HasUselessLimitBreaks(pack)) return true;
        if (pack.SaleConditionType == (int)ShopAppealCondition.GachaGetSkinVoiceChara) return !ShopPackMasterAPI.IsSkinVoicePackOffered(pack);
        return TimeUtility.NowSeconds >= record.SaleEndTime;
    }

    /// <summary>Advertises the packs with voices of a courier that was just drawn.</summary>
    public static void RegisterSkinVoicePackAppeals(int gachaId, int characterUniqId)
    {
        foreach (var pack in ShopPackMasterAPI.GetPacksOnSale())
        {
            if (pack.IapId == 0 || pack.SaleConditionType != (int)ShopAppealCondition.GachaGetSkinVoiceChara) continue;
            if (pack.SaleConditionParameter == characterUniqId && IdLists.Parse(pack.SkinVoicePackSaleConditionGetCharaGachaIds).Contains(gachaId))
                Show(ShopAppealKind.ShopPackGachaGetSkinVoiceChara, pack.ShopPackId);
        }
    }
}
