namespace Ostra.Stores;

/// <summary>
/// This part: offers that the game shows automatically. To avoid a long series of popups, it shows at most one pack and one
/// offer of gems, besides those of type None. <see cref="MapShopAppealType"/> explains which type comes first. If several
/// offers of that type are due, the one with the highest display order is shown.
/// </summary>
partial class ShopPackStore
{
    List<ShopAppealModel> _queue = [], _all = [];

    public IReadOnlyList<ShopAppealModel> AppealQueue => _queue;
    /// <summary>All offers, due or not, for the icons on the map.</summary>
    public IReadOnlyList<ShopAppealModel> AllAppeals => _all;
    public Signal<Unit> AppealsRefreshed { get; } = new();

    static ShopAppealModelFactory Appeals => new(ShopStore.Instance.GetPriceLabel);

    public void RefreshAppeals(IReadOnlyList<ShopPackEntity> packs, IReadOnlyList<ShopCoinRow> coins)
    {
        ResetBuyCountsIfDue();
        _queue = [];
        _all = [];
        var packAppeals = ShopAppealMasterAPI.GetAppeals(currency: false)
            .FindAll(appeal => appeal.ShopTypeId != (int)ShopAppealKind.ShopPackGachaGetSkinVoiceChara);
        var coinAppeals = ShopAppealMasterAPI.GetAppeals(currency: true);
        var factory = Appeals;
        Collect(packs.Where(IsInStock), pack => packAppeals.Find(appeal => appeal.ShopAppealId == pack.ShopPackId),
            (appeal, _) => factory.Create(appeal, mustBeKnown: true));
        var coinsLeft = coins.Where(coin => coin.LimitCount < 1 || coin.RemainingCount > 0);
        Collect(coinsLeft, coin => coinAppeals.Find(appeal => appeal.ShopAppealId == coin.ShopCoinId), ShopAppealModelFactory.CreateForCoin);

        _all = [.. _all.OrderByDescending(entry => entry.DisplayOrder)];
        _queue = [.. _queue.Where(IsForThisPlayer).OrderByDescending(entry => entry.DisplayOrder)];
        AppealsRefreshed.Publish();
    }

    /// <summary>Whether the player has come far enough in the game to be shown the offer.</summary>
    static bool IsForThisPlayer(ShopAppealModel entry)
    {
        if (StageAPI.IsBeginner && entry.MapShopAppealType != MapShopAppealType.Primary) return false;
        return entry.Kind != ShopAppealKind.ShopPackPartsBox || TutorialAPI.IsCompleted(TutorialType.SkillDeckTutorial);
    }

    static bool IsInStock(ShopPackEntity pack) => ShopPackAPI.Find(pack.ShopPackId) is { } bought && bought.BuyCount < pack.MaxBuyableCount;

    void Collect<T>(IEnumerable<T> offers, Func<T, ShopAppealEntity?> find, Func<ShopAppealEntity, T, ShopAppealModel?> build)
    {
        var best = new SortedDictionary<MapShopAppealType, ShopAppealModel>();
        var shownLately = new HashSet<MapShopAppealType>();
        var lately = TimeUtility.NowSeconds - CommonConstants.GetInt("shop_pack_appeal_interval") * 3600L;
        foreach (var offer in offers)
        {
            if (find(offer) is not { } appeal) continue;
            var kind = (ShopAppealKind)appeal.ShopTypeId;
            var record = ShopAppealAPI.Find(kind == ShopAppealKind.ShopCurrency, appeal.ShopAppealId)
                ?? ShopAppealAPI.Create(kind, appeal.ShopAppealId, TimeUtility.Now);
            if (build(appeal, offer) is not { } entry) continue;
            _all.Add(entry);
            // The gacha's page shows these.
            if (entry.Kind == ShopAppealKind.ShopPackGachaGetChara) continue;
            var place = entry.MapShopAppealType;
            if (place is MapShopAppealType.StartDash or MapShopAppealType.Monthly or MapShopAppealType.Weekly
                && entry.LatestAppealTime > lately) shownLately.Add(place);
            if (!IsDue(entry, record) || !ShopAppealModelFactory.ShouldAppeal(record, appeal)) continue;
            if (place == MapShopAppealType.None) _queue.Add(entry);
            else if (!best.TryGetValue(place, out var other) || other.DisplayOrder < entry.DisplayOrder) best[place] = entry;
        }
        if (best.Values.FirstOrDefault(entry => !shownLately.Contains(entry.MapShopAppealType)) is { } first) _queue.Add(first);
    }

    static bool IsDue(ShopAppealModel entry, PlayerShopAppealRecord record)
    {
        const long day = 24 * 3600;
        var now = TimeUtility.NowSeconds;
        return entry.MapShopAppealType switch
        {
            MapShopAppealType.StartDash => now <= record.AppealStartedTime + CommonConstants.GetInt("shop_pack_appeal_start_dash_days") * day
                && now >= entry.LatestAppealTime + CommonConstants.GetInt("shop_pack_appeal_start_dash_interval") * day,
            MapShopAppealType.Monthly => MonthlyDates().Any(date => date < now && entry.LatestAppealTime < date),
            _ => true,
        };
    }

    static IEnumerable<long> MonthlyDates()
    {
        var today = TimeUtility.Now.Date;
        for (var i = 1; i <= 3; i++)
            if (CommonConstants.GetInt($"shop_pack_appeal_monthly_{i}") is > 0 and var day && day <= DateTime.DaysInMonth(today.Year, today.Month))
                yield return TimeUtility.ToSeconds(new DateTime(today.Year, today.Month, day));
    }

    void RefreshAppeals() => RefreshAppeals(ShopPackMasterAPI.GetPacksOnSale(), ShopStore.Instance.CoinRows);

    void OnAppealShown(ShopAppealShownAction action)
    {
        if (!ShopAppealAPI.MarkShown(action.IsCoin, action.ProductId)) return;
        var iapId = action.IsCoin ? ShopCoinMasterAPI.GetIapId(action.ProductId) : ShopPackMasterAPI.GetIapId(action.ProductId);
        if (iapId > 0) Analytics.TrackShopPurchase(iapId);
        RefreshAppeals();
    }

    void OnAppealChecked(ShopAppealCheckedAction action)
    {
        ShopAppealAPI.MarkCheckedByButton(action.Entry.Kind == ShopAppealKind.ShopCurrency, action.Entry.TargetId);
        RefreshAppeals();
    }
}
