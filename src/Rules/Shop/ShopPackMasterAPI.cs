namespace Ostra;

/// <summary>The packs that the shop offers to this player.</summary>
public static class ShopPackMasterAPI
{
    static readonly MasterIndex<ShopPackEntity, int> Packs = new(row => row.ShopPackId);
    static readonly MasterIndex<ShopPackDetailEntity, int> Contents = new(row => row.ShopPackId);

    static OutGameMasterContainer Rows => DataContainers.Instance.Outgame;

    public static IReadOnlyList<ShopPackEntity> GetRows() => Rows.ShopPackList.OrEmpty();
    public static IReadOnlyList<ShopPackDetailEntity> GetDetailRows() => Rows.ShopPackDetailList.OrEmpty();

    public static ShopPackEntity? GetPack(int shopPackId) => Packs.All(Rows.ShopPackList, shopPackId).FirstOrDefault(row => row.IsOpen());

    /// <summary>Returns the contents of the pack.</summary>
    public static IReadOnlyList<ShopPackDetailEntity> GetPackDetails(int shopPackId) => Contents.All(Rows.ShopPackDetailList, shopPackId);

    public static List<ShopPackEntity> GetPacksOnSale() =>
        [.. GetRows().Where(row => row.IsOpen() && IsOnSale(row)).OrderByDescending(row => row.DisplayOrder)];
    public static List<ShopPackEntity> GetValidPacksBySaleCondition(ShopAppealCondition condition) =>
        [.. GetRows().Where(row => row.SaleConditionType == (int)condition && row.IsOpen())];
    public static List<ShopPackEntity> GetValidPacksWithoutGachaCharaCondition() =>
        [.. GetRows().Where(row => row.SaleConditionType != (int)ShopAppealCondition.GachaGetChara && row.IsOpen())];
    /// <inheritdoc cref="ShopItemMasterAPI.GetItemsByResetType"/>
    public static List<ShopPackEntity> GetPacksByResetType(ResetPeriod period) =>
        [.. GetRows().Where(row => row.ResetBuyableCountType == (int)period)];

    static bool IsOnSale(ShopPackEntity pack)
    {
        var condition = (ShopAppealCondition)pack.SaleConditionType;
        // Packs whose purchases are reset each period stay in the shop even if they are sold out.
        if (pack.ResetBuyableCountType != (int)ResetPeriod.None) return condition.IsMet(pack.SaleConditionParameter);
        if (pack.IsPackAdReward) return ShopPackAPI.IsAdRewardAvailable(pack.ShopPackId);
        if (ShopPackAPI.Find(pack.ShopPackId) is not { } record || !SaleConditions.HasLeft(pack.MaxBuyableCount, record.BuyCount))
            return false;
        if (condition == ShopAppealCondition.GachaGetSkinVoiceChara) return IsSkinVoicePackOffered(pack);
        if (HasUselessLimitBreaks(pack)) return false;
        if (condition.IsTimed() || condition == ShopAppealCondition.GachaGetChara) return TimeUtility.NowSeconds < record.SaleEndTime;
        return condition.IsMet(pack.SaleConditionParameter);
    }

    /// <summary>
    /// The pack is offered to everyone while the courier can be drawn, and later only to players who have it. If the same
    /// voices are also sold together with an outfit, they are sold separately only to players who already have the outfit.
    /// </summary>
    internal static bool IsSkinVoicePackOffered(ShopPackEntity pack)
    {
        if (IsHeld(pack)) return false;
        if (CharacterLook.Owned(pack.SaleConditionParameter) is null && !CanDrawCourier(pack)) return false;
        var (outfit, voices) = LookIn(pack);
        if (outfit > 0 || voices == 0) return true;
        return !GetValidPacksBySaleCondition(ShopAppealCondition.GachaGetSkinVoiceChara).Exists(OffersOutfitToo);

        bool OffersOutfitToo(ShopPackEntity other)
        {
            var look = LookIn(other);
            return look.Outfit > 0 && look.Voices == voices && !IsHeld(other);
        }
    }

    static bool CanDrawCourier(ShopPackEntity pack) =>
        IdLists.Parse(pack.SkinVoicePackSaleConditionGetCharaGachaIds).Any(id => GachaAPI.FindGacha(id, onlyOpen: true) is not null);

    /// <summary>Whether the player already has the pack's outfit or, if it has none, its voices.</summary>
    internal static bool IsHeld(ShopPackEntity pack)
    {
        var (outfit, voices) = LookIn(pack);
        if (outfit > 0) return AnotherCostumeAPI.IsOwned(outfit);
        return VoicePackMasterAPI.Find(voices) is { } voicePack && MainSkillVoiceAPI.Find(voicePack.SkillVoiceId) is not null;
    }

    /// <summary>Whether the pack contains limit break items for a courier whose limits are all broken. Other couriers can't use them.</summary>
    internal static bool HasUselessLimitBreaks(ShopPackEntity pack) => GetPackDetails(pack.ShopPackId).Any(row =>
        row.ItemType == (int)ItemType.CharacterLimitBreakPersonal
        && CharacterAPI.Find(NumberText.OrZero(row.OptionId))?.LimitBreakCount >= CharacterAPI.GetLimitBreakMaxCount());

    static (int Outfit, int Voices) LookIn(ShopPackEntity pack)
    {
        return (Find(ItemType.AnotherCostume), Find(ItemType.VoicePack));

        int Find(ItemType type)
        {
            var content = GetPackDetails(pack.ShopPackId).FirstOrDefault(row => row.ItemType == (int)type);
            return content is null ? 0 : NumberText.OrZero(content.OptionId);
        }
    }

    /// <summary>Returns the end of the sale by the game clock, or 0 if it has none.</summary>
    public static long GetSaleEndTime(ShopPackEntity pack) => (ShopAppealCondition)pack.SaleConditionType switch
    {
        ShopAppealCondition.None or ShopAppealCondition.SaleTerm or ShopAppealCondition.HavePurchased or ShopAppealCondition.NeverPurchased
            or ShopAppealCondition.DeckRankUp => TimeUtility.ParseToSeconds(pack.EndDate),
        ShopAppealCondition.GameStart or ShopAppealCondition.StageClear or ShopAppealCondition.LoginCount
            or ShopAppealCondition.GachaGetChara =>
            ShopPackAPI.GetSaleEndTime(pack.ShopPackId),
        _ => 0,
    };

    // Packs that are bought with real money have the id of an in-app product (IapId). For other packs, it is 0.

    public static int GetShopPackIdByIapId(int iapId)
    {
        if (iapId == 0) return 0;
        return Rows.ShopPackList?.Find(row => row.IapId == iapId)?.ShopPackId ?? 0;
    }

    public static int GetIapId(int shopPackId) => Packs.Find(Rows.ShopPackList, shopPackId)?.IapId ?? 0;

    // Badges

    public static bool HasNewPackOnSale() => ShopPackAPI.HasNewAmong([.. GetPacksOnSale().Select(pack => pack.ShopPackId)]);
    public static int CountNewPaidPacks() => OnSale(isPaid: true).Count(IsNew);
    public static int CountNewFreePacks() => OnSale(isPaid: false).Count(IsNew);
    public static void ClearNewPaidPacks() => ShopPackAPI.ClearNewAmong([.. OnSale(isPaid: true)]);
    public static void ClearNewFreePacks() => ShopPackAPI.ClearNewAmong([.. OnSale(isPaid: false)]);

    static IEnumerable<int> OnSale(bool isPaid) =>
        GetPacksOnSale().Where(pack => pack.IapId != 0 == isPaid).Select(pack => pack.ShopPackId);
    static bool IsNew(int shopPackId) => ShopPackAPI.Find(shopPackId) is not { IsNew: false };

    // The pack that contains a training boost. The method names call it the currency pack.

    public static bool HasCurrencyPackOnSale() => GetPacksOnSale().Exists(pack => GetPackDetails(pack.ShopPackId).Any(IsTrainingBoost));
    public static int GetCurrencyPackId() => GetDetailRows().FirstOrDefault(IsTrainingBoost)?.ShopPackId ?? 0;
    static bool IsTrainingBoost(ShopPackDetailEntity row) => row.ItemType == (int)ItemType.TrainingBoost;

    /// <summary>Starts the sale of packs that are triggered by drawing this courier.</summary>
    public static void StartGachaCharaPackSales(int gachaId, int characterUniqId)
    {
        var packs = GetValidPacksBySaleCondition(ShopAppealCondition.GachaGetChara).FindAll(IsTriggered);
        if (packs.Count > 0) ShopPackAPI.RegisterGachaGetCharaPacks(packs);

        bool IsTriggered(ShopPackEntity pack) => pack.SaleConditionParameter == characterUniqId
            && IdLists.Parse(pack.SaleConditionGetCharaGachaId).Contains(gachaId)
            && !HasUselessLimitBreaks(pack);
    }
}
