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

    /// <summary>What is in it.</summary>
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
        // What can be bought anew each period stays in the shop, sold out or not.
        if (pack.ResetBuyableCountType != (int)ResetPeriod.None) return condition.IsMet(pack.SaleConditionParameter);
        if (pack.IsPackAdReward) return ShopPackAPI.IsAdRewardAvailable(pack.ShopPackId);
        if (ShopPackAPI.Find(pack.ShopPackId) is not { } record || !SaleConditions.HasLeft(pack.MaxBuyableCount, record.BuyCount))
            return false;
        if (condition == ShopAppealCondition.GachaGetSkinVoiceChara) return IsSkinVoicePackOffered(pack);
        if (BreaksNothing(pack)) return false;
        if (condition.IsTimed() || condition == ShopAppealCondition.GachaGetChara) return TimeUtility.NowSeconds < record.SaleEndTime;
        return condition.IsMet(pack.SaleConditionParameter);
    }

    /// <summary>
    /// To everybody while the courier can be drawn, then to those who have it. Voices that come with an outfit are sold alone only to who has
    /// that from elsewhere.
    /// </summary>
    internal static bool IsSkinVoicePackOffered(ShopPackEntity pack)
    {
        if (IsHeld(pack) || CharacterLook.Owned(pack.SaleConditionParameter) is null
            && !IdLists.Parse(pack.SkinVoicePackSaleConditionGetCharaGachaIds).Any(id => GachaAPI.FindGacha(id, onlyOpen: true) is not null)) return false;
        var (outfit, voices) = LookIn(pack);
        return outfit > 0 || voices == 0 || !GetValidPacksBySaleCondition(ShopAppealCondition.GachaGetSkinVoiceChara)
            .Exists(other => LookIn(other) is { Outfit: > 0 } both && both.Voices == voices && !IsHeld(other));
    }

    /// <summary>The player has its outfit, or its voices if there is none, from wherever.</summary>
    internal static bool IsHeld(ShopPackEntity pack)
    {
        var (outfit, voices) = LookIn(pack);
        return outfit > 0 ? AnotherCostumeAPI.IsOwned(outfit)
            : VoicePackMasterAPI.Find(voices) is { } held && MainSkillVoiceAPI.Find(held.SkillVoiceId) is not null;
    }

    /// <summary>It has bells for a courier whose limits are all broken, and nobody else can ring them.</summary>
    internal static bool BreaksNothing(ShopPackEntity pack) => GetPackDetails(pack.ShopPackId).Any(row =>
        row.ItemType == (int)ItemType.CharacterLimitBreakPersonal
        && CharacterAPI.Find(NumberText.OrZero(row.OptionId))?.LimitBreakCount >= CharacterAPI.GetLimitBreakMaxCount());

    static (int Outfit, int Voices) LookIn(ShopPackEntity pack)
    {
        return (Find(ItemType.AnotherCostume), Find(ItemType.VoicePack));

        int Find(ItemType type) =>
            GetPackDetails(pack.ShopPackId).FirstOrDefault(row => row.ItemType == (int)type) is { } row ? NumberText.OrZero(row.OptionId) : 0;
    }

    /// <summary>Of the game clock; 0 for no end.</summary>
    public static long GetSaleEndTime(ShopPackEntity pack) => (ShopAppealCondition)pack.SaleConditionType switch
    {
        ShopAppealCondition.None or ShopAppealCondition.SaleTerm or ShopAppealCondition.HavePurchased or ShopAppealCondition.NeverPurchased
            or ShopAppealCondition.DeckRankUp => TimeUtility.ParseToSeconds(pack.EndDate),
        ShopAppealCondition.GameStart or ShopAppealCondition.StageClear or ShopAppealCondition.LoginCount
            or ShopAppealCondition.GachaGetChara =>
            ShopPackAPI.GetSaleEndTime(pack.ShopPackId),
        _ => 0,
    };

    // Packs that are bought with real money have a product; the others have number 0.

    public static int GetShopPackIdByIapId(int iapId) =>
        iapId == 0 ? 0 : Rows.ShopPackList?.Find(row => row.IapId == iapId)?.ShopPackId ?? 0;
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

    // The pack that boosts training

    public static bool HasCurrencyPackOnSale() => GetPacksOnSale().Exists(pack => GetPackDetails(pack.ShopPackId).Any(IsTrainingBoost));
    public static int GetCurrencyPackId() => GetDetailRows().FirstOrDefault(IsTrainingBoost)?.ShopPackId ?? 0;
    static bool IsTrainingBoost(ShopPackDetailEntity row) => row.ItemType == (int)ItemType.TrainingBoost;

    /// <summary>A gacha gave a courier: packs that come with it go on sale.</summary>
    public static void StartGachaCharaPackSales(int gachaId, int characterUniqId)
    {
        var packs = GetValidPacksBySaleCondition(ShopAppealCondition.GachaGetChara)
            .FindAll(pack => pack.SaleConditionParameter == characterUniqId && IdLists.Parse(pack.SaleConditionGetCharaGachaId).Contains(gachaId)
                && !BreaksNothing(pack));
        if (packs.Count > 0) ShopPackAPI.RegisterGachaGetCharaPacks(packs);
    }
}
