using Shared.Utility;

namespace Ostra.Stores;

/// <summary>What is sold for real money: the gems, the prices of everything else, and the purchase itself.</summary>
public sealed partial class ShopStore : Singleton<ShopStore>, IStore
{
    readonly Dictionary<int, float> _priceValues = [];
    readonly Dictionary<int, string> _priceLabels = [];

    public Signal<IReadOnlyList<ShopCoinRow>> CoinRowsChanged { get; } = new();
    public Signal<(int ShopCoinId, bool IsViaAppeal)> ShopCoinRequested { get; } = new();
    public Signal<(int Coins, int Value)> HeaderCoinGain { get; } = new();

    public IReadOnlyList<ShopCoinRow> CoinRows { get; private set; } = [];
    /// <summary>The prices by the id of the product.</summary>
    public IReadOnlyDictionary<int, float> PriceValues => _priceValues;
    /// <inheritdoc cref="PriceValues"/>
    public IReadOnlyDictionary<int, string> PriceLabels => _priceLabels;
    public static int MonthlyPurchaseTotal => ReceiptAPI.GetMonthlyPaidTotal();

    /// <summary>Loads the prices. Call this before the first screen that shows one.</summary>
    public Task PrepareShop(CancellationToken cancellation = default)
    {
        if (_priceLabels.Count == 0) RefreshPrices();
        return Task.CompletedTask;
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<ShowShopCoinAction>(OnShowCoin);
        bus.Register<LoadShopCoinListAction>(_ => BuildCoinRows());
        bus.Register<ShowHeaderCoinGainAction>(OnShowGain);
    }

    // Prices

    static string Yen(int price) => $"¥{price:N0}";

    public void RefreshPrices()
    {
        _priceValues.Clear();
        _priceLabels.Clear();
        foreach (var product in IapProductAPI.GetAllProducts())
            (_priceValues[product.IapId], _priceLabels[product.IapId]) = (product.Price, Yen(product.Price));
    }

    public string GetPriceLabel(int iapId, int fallbackPrice) =>
        _priceLabels.GetValueOrDefault(iapId) is { Length: > 0 } label ? label : Yen(fallbackPrice);

    // Gems

    void OnShowCoin(ShowShopCoinAction action) => ShopCoinRequested.Publish((action.ShopCoinId, action.IsViaAppeal));

    void OnShowGain(ShowHeaderCoinGainAction action)
    {
        if (IapProductAPI.GetProduct(ShopCoinMasterAPI.GetIapId(action.ShopCoinId)) is { } product)
            HeaderCoinGain.Publish((product.PaidCoins + product.FreeCoins, action.Value));
    }

    public void BuildCoinRows()
    {
        RefreshPrices();
        ShopCoinAPI.InitializeNewCoins(ShopCoinMasterAPI.GetValidCoins()
            .Select(coin => new CountryShopCoin(coin, CountryUtility.CountryOf(coin.SaleConditionParameter))));
        CoinRows = [.. ShopCoinMasterAPI.GetCoinsOnSale().Select(Describe).OfType<ShopCoinRow>()];
        CoinRowsChanged.Publish(CoinRows);
    }

    /// <summary>Updates the offers of packs and gems to what is on sale now.</summary>
    public void LookForOffers()
    {
        BuildCoinRows();
        EventBus.Instance.Publish(new RefreshShopAppealsAction(ShopPackMasterAPI.GetPacksOnSale(), CoinRows));
    }

    ShopCoinRow? Describe(ShopCoinEntity coin)
    {
        // What this version of the game can't sell isn't shown.
        if (IapProductAPI.GetProduct(coin.IapId) is not { } product) return null;
        var left = coin.LimitCount < 1 ? 0 : Math.Max(0, coin.LimitCount - ShopCoinAPI.GetPurchasedCount(coin.ShopCoinId));
        var end = coin.SaleConditionType == (int)ShopAppealCondition.None ? 0 : ShopCoinMasterAPI.GetSaleEndTime(coin);
        return new(ShopCoinId: coin.ShopCoinId, IapId: coin.IapId, Title: coin.Title, Coin: product.PaidCoins, FreeCoin: product.FreeCoins,
            PriceLabel: GetPriceLabel(coin.IapId, product.Price), ImageName: coin.ImageName, RemainingCount: left,
            LimitCount: coin.LimitCount, SaleEndText: end == 0 ? "" : TimeUtility.FormatDate(end),
            FirstReward: product.Items.FirstOrDefault(), HasPartsGacha: product.ContainsPartsGacha);
    }

    // Packs

    /// <summary>Returns the chances of the parts boxes in a product. Empty if it contains none.</summary>
    internal static IReadOnlyList<GachaRateRowDto> PartsBoxRates(int iapId)
    {
        var box = IapProductAPI.GetProduct(iapId)?.Items.FirstOrDefault(item => item.Type == ItemType.ImmediatePartsGacha);
        return box is null ? [] : PartsGachaMasterAPI.GetRates(box.Id, box.Type);
    }
}
