namespace Ostra;

/// <summary>How offers are advertised. Whether they are on sale isn't checked here.</summary>
public static class ShopAppealMasterAPI
{
    static readonly MasterIndex<ShopAppealEntity, (int Type, int Id)> Appeals = new(row => (row.ShopTypeId, row.ShopAppealId));

    static OutGameMasterContainer Rows => DataContainers.Instance.Outgame;

    public static IReadOnlyList<ShopAppealEntity> GetRows() => Rows.ShopAppealList.OrEmpty();
    public static ShopAppealEntity? GetAppeal(ShopAppealKind kind, int offerId) => Appeals.Find(Rows.ShopAppealList, ((int)kind, offerId));

    /// <param name="currency">True for offers of coins, false for all others.</param>
    public static List<ShopAppealEntity> GetAppeals(bool currency) =>
        [.. GetRows().Where(row => row.ShopTypeId == (int)ShopAppealKind.ShopCurrency == currency)];
    public static ShopAppealTimeEntity? GetAppealEntry(int appealId) => Rows.ShopAppealTimeList?.Find(row => row.AppealId == appealId);

    /// <summary>Returns offers that were triggered by draws, and that the gacha page still has to show.</summary>
    public static List<ShopAppealEntity> GetGachaTopAppeals()
    {
        var waiting = ShopAppealAPI.ListNeedingGachaTopAppeal().Select(row => row.ShopItemId).ToHashSet();
        var appeals = GetRows().Where(row => IsTriggeredByDraw(row) && waiting.Contains(row.ShopAppealId));
        return [.. appeals.OrderByDescending(row => row.AppealOrder)];

        static bool IsTriggeredByDraw(ShopAppealEntity row) =>
            (ShopAppealKind)row.ShopTypeId is ShopAppealKind.ShopPackGachaGetChara or ShopAppealKind.ShopPackGachaGetSkinVoiceChara;
    }

    /// <summary>Returns the packs with voices of the couriers in these gachas. A pack is listed once for each of its gachas.</summary>
    public static List<(int GachaId, ShopAppealEntity Appeal)> GetSkinVoiceAppealsForGachas(IReadOnlyCollection<int> gachaIds) =>
    [
        .. from pack in ShopPackMasterAPI.GetValidPacksBySaleCondition(ShopAppealCondition.GachaGetSkinVoiceChara)
           from gachaId in IdLists.Parse(pack.SkinVoicePackSaleConditionGetCharaGachaIds)
           where gachaIds.Contains(gachaId)
           let appeal = GetAppeal(ShopAppealKind.ShopPackGachaGetSkinVoiceChara, pack.ShopPackId)
           where appeal is not null
           select (gachaId, appeal),
    ];
}
