using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The lists of the shop: what is in each, what of it is new, and what the player selects.</summary>
public sealed partial class ShopPackStore : LazySingleton<ShopPackStore>, IStore
{
    readonly Dictionary<ShopCategory, ReactiveProperty<int>> _newCounts = Enum.GetValues<ShopCategory>()
        .ToDictionary(category => category, _ => new ReactiveProperty<int>());
    readonly ReactiveProperty<IReadOnlyList<GachaRateRowDto>> _pickupLineup = new([]);

    public Signal<ShopItemBuyResult> ItemBought { get; } = new();
    public Signal<ShopPackCell> PackBought { get; } = new();
    public Signal<ShopItemBuyConfirm> ItemConfirm { get; } = new();
    public Signal<(ShopPackCell Pack, int OwnedCostAmount)> PackConfirm { get; } = new();
    /// <summary>A pack for real money: <see cref="ShopStore.PurchasePackAsync"/> sells it.</summary>
    public Signal<ShopPackCell> IapPackSelected { get; } = new();
    public Signal<Unit> BuyFailed { get; } = new();
    public Signal<(IReadOnlyList<ShopItemDto> Items, int SelectId)> ItemList { get; } = new();
    public Signal<(IReadOnlyList<ShopPackCell> Packs, int SelectId)> PackList { get; } = new();
    public Signal<ShopCategory> CategoryShown { get; } = new();
    public Signal<int> FocusPack { get; } = new();
    public Signal<IReadOnlyList<ShopPackHistoryEntry>> PackHistory { get; } = new();
    public ReadOnlyReactiveProperty<IReadOnlyList<GachaRateRowDto>> PickupLineup => _pickupLineup;

    /// <summary>Whether to select the requested offer as soon as the shop opens. The view does that.</summary>
    public bool SceneFlag { get; private set; }

    public ReadOnlyReactiveProperty<int> NewCount(ShopCategory category) => _newCounts[category];

    public void RegisterActions(EventBus bus)
    {
        bus.Register<SwitchShopCategoryAction>(OnSwitch);
        bus.Register<SelectShopPackAction>(OnSelectPack);
        bus.Register<SelectShopItemAction>(OnSelectItem);
        bus.RegisterAsync<BuyShopPackAction>(OnBuyPackAsync);
        bus.Register<FocusShopPackAction>(action => FocusPack.Publish(action.ShopPackId));
        bus.RegisterAsync<BuyShopItemAction>(OnBuyItemAsync);
        bus.Register<RefreshShopAppealsAction>(action => RefreshAppeals(action.Packs, action.CoinRows));
        bus.Register<ShopAppealShownAction>(OnAppealShown);
        bus.Register<ShopAppealCheckedAction>(OnAppealChecked);
        bus.Register<ShopAppealGachaTopShownAction>(action => ShopAppealAPI.ClearNeedGachaTopAppeal(action.Entry.Kind, action.Entry.TargetId));
        bus.Register<MarkShopCategorySeenAction>(action => MarkCategorySeen(action.Category));
        bus.Register<ShowShopPackHistoryAction>(OnShowHistory);
        // No screen publishes this action at present.
        bus.Register<ShowShopPickupLineupAction>(OnShowLineup);
    }

    /// <param name="selectId">The offer to show first, or 0.</param>
    public void Initialize(ShopCategory category, int selectId, bool sceneFlag)
    {
        SceneFlag = sceneFlag;
        ResetBuyCountsIfDue();
        Stock();
        ShowCategory(category, selectId);
        PublishNewCounts();
        CategoryShown.Publish(category);
    }

    void OnSwitch(SwitchShopCategoryAction action)
    {
        ResetBuyCountsIfDue();
        MarkCategorySeen(action.From);
        Stock();
        ShowCategory(action.To, 0);
        PublishNewCounts();
    }

    /// <summary>Registers offers that are new to the player. For some of them, a personal period begins now.</summary>
    static void Stock()
    {
        ShopPackAPI.InitializeNewPacks(ShopPackMasterAPI.GetValidPacksWithoutGachaCharaCondition()
            .Select(pack => new CountryShopPack(pack, CountryUtility.CountryOf(pack.SaleConditionParameter))));
        ShopItemAPI.InitializeNewItems(ShopItemMasterAPI.GetValidItems()
            .Select(item => new CountryShopItem(item, CountryUtility.CountryOf(item.SaleConditionParameter))));
    }

    void ShowCategory(ShopCategory category, int selectId)
    {
        if (category is ShopCategory.Pack or ShopCategory.Set) PackList.Publish((ShopCells.Packs(category), selectId));
        else ItemList.Publish((ShopCells.Items(KindsOf(category)), selectId));
    }

    static int[] KindsOf(ShopCategory category) => [.. ItemKind.InSection(category).Select(kind => (int)kind.Type)];

    public static void ResetBuyCountsIfDue()
    {
        var dates = DateAPI.Get();
        var weekly = dates?.LastWeeklyResetShopItemBuyCountTime ?? 0;
        var monthly = dates?.LastMonthlyResetShopItemBuyCountTime ?? 0;
        var daily = dates?.LastDailyResetShopItemBuyCountTime ?? 0;
        foreach (var period in ResetPeriods.Due(weekly, monthly, daily)) Reset(period);
    }

    static void Reset(ResetPeriod period) => Data.RecordStore.Instance.InTransaction(() =>
    {
        ShopItemAPI.ResetBuyCounts([.. ShopItemMasterAPI.GetItemsByResetType(period).Select(item => item.ShopItemId)]);
        ShopPackAPI.ResetBuyCounts([.. ShopPackMasterAPI.GetPacksByResetType(period).Select(pack => pack.ShopPackId)]);
        DateAPI.StampShopReset(period);
    });

    // What is new

    void PublishNewCounts()
    {
        foreach (var (category, count) in _newCounts)
            count.Value = category switch
            {
                ShopCategory.Pack => ShopPackMasterAPI.CountNewPaidPacks(),
                ShopCategory.Set => ShopPackMasterAPI.CountNewFreePacks(),
                _ => ShopItemMasterAPI.CountNewItems(KindsOf(category), ShopCells.IsInStock),
            };
    }

    public static void MarkCategorySeen(ShopCategory category)
    {
        if (category == ShopCategory.Pack) ShopPackMasterAPI.ClearNewPaidPacks();
        else if (category == ShopCategory.Set) ShopPackMasterAPI.ClearNewFreePacks();
        else ShopItemMasterAPI.ClearNewItems(KindsOf(category));
    }

    // What the player selects. Check first whether it has ended: players shouldn't buy gems for it then.

    void OnSelectPack(SelectShopPackAction action)
    {
        if (ShopPackMasterAPI.GetPack(action.Pack.ShopPackId) is not { } pack || IsOver(ShopPackMasterAPI.GetSaleEndTime(pack))) BuyFailed.Publish();
        else if (action.Pack.IsIapPack) IapPackSelected.Publish(action.Pack);
        else PackConfirm.Publish((action.Pack, OwnedCurrency(action.Pack.CostKind)));
    }

    void OnSelectItem(SelectShopItemAction action)
    {
        var item = action.Item;
        if (ShopItemMasterAPI.GetItem(item.ShopItemId) is not { } row || IsOver(ShopItemMasterAPI.GetSaleEndTime(row))) BuyFailed.Publish();
        else ItemConfirm.Publish(new(item, Holdings.Of(item.Thumbnail.ItemType, item.Thumbnail.ItemId), OwnedCurrency(item.CostItemType)));
    }

    static int OwnedCurrency(ItemType kind) => ItemKind.Of(kind).IsCurrency ? Holdings.Of(kind, 0) : 0;

    void OnShowLineup(ShowShopPickupLineupAction action) =>
        _pickupLineup.Value = ShopStore.PartsBoxRates(ShopCoinMasterAPI.GetIapId(action.ShopCoinId));

    void OnShowHistory(ShowShopPackHistoryAction action) => PackHistory.Publish(
    [
        .. ShopIapPackHistoryAPI.GetLatest(CommonConstants.GetInt("shop_iap_pack_history_show_max_count")).Select(row => new ShopPackHistoryEntry(
            RewardLookup.BuildDisplayRecord((ItemType)row.ItemType, row.ItemId), row.ItemVal,
            RewardLookup.GetName((ItemType)row.ItemType, row.ItemId),
            ShopPackMasterAPI.GetPack(row.ShopPackId)?.Name ?? "", TimeUtility.FormatDateTime(row.CreatedTime, withZone: true))),
    ]);
}
