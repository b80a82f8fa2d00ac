using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// The purchase. Money, receipt and goods belong together: the receipt is written before the platform's store is asked, and in
/// the moment in which that has sold, the goods are the player's. When its answer gets lost, the next try asks for the same
/// purchase, so that nobody pays twice.
/// </summary>
partial class ShopStore
{
    readonly List<ItemAmount> _lastPurchaseRewards = [];

    public IPlatformStore Platform { get; set; } = new BackendStore();
    /// <summary>A second purchase is refused meanwhile.</summary>
    public bool IsPurchasing { get; private set; }
    /// <summary>What came with the latest gems or pack besides gems. The player has it already.</summary>
    public IReadOnlyList<ItemAmount> LastPurchaseRewards => _lastPurchaseRewards;

    public Task<PurchaseStatus> PurchaseCoinAsync(int shopCoinId, bool isViaAppeal = false)
    {
        _lastPurchaseRewards.Clear();
        return PurchaseAsync(ShopCoinMasterAPI.GetIapId(shopCoinId), 0, isViaAppeal, product => DeliverCoin(shopCoinId, product));
    }

    void DeliverCoin(int shopCoinId, ProductDto product)
    {
        ShopCoinAPI.IncrementPurchasedCount(shopCoinId);
        HandOver(product, new(RewardRoute.PurchaseShopCoin, shopCoinId));
    }

    /// <summary>Refused when the player has had as many as there are: an offer may still stand somewhere.</summary>
    public Task<PurchaseStatus> PurchasePackAsync(int shopPackId, bool isViaAppeal = false)
    {
        _lastPurchaseRewards.Clear();
        ShopPackStore.ResetBuyCountsIfDue();
        return ShopPackMasterAPI.GetPack(shopPackId) is { MaxBuyableCount: > 0 and var most } && ShopPackAPI.GetBuyCount(shopPackId) >= most ? Refuse()
            : PurchaseAsync(ShopPackMasterAPI.GetIapId(shopPackId), shopPackId, isViaAppeal, product => DeliverPack(shopPackId, product));
    }

    void DeliverPack(int shopPackId, ProductDto product)
    {
        ShopPackAPI.IncrementBuyCount(shopPackId);
        // With the gems, which the backend hands over.
        ShopIapPackHistoryAPI.AddHistory(shopPackId, IapProductAPI.GetProductItems(product.IapId));
        HandOver(product, new(RewardRoute.BuyShopPack, shopPackId));
    }

    /// <summary>The savings of the bank's current rank.</summary>
    public Task<PurchaseStatus> PurchaseBankRankAsync() => BankStore.Instance is { CurrentBank: { } bank, CurrentRank: { } rank } store
        && store.BuildView() is { IsPurchasable: true }
        ? PurchaseAsync(rank.IapId, 0, false, _ => BankAPI.MarkPurchased(bank.BankId, rank.BankRankId))
        : Refuse();

    /// <summary>It runs as soon as it is paid. Refused while the one before runs.</summary>
    public Task<PurchaseStatus> PurchaseVipPassAsync(int goldPassId, bool useSaleIap)
    {
        if (GoldPassMasterAPI.FindAvailableGoldPass(goldPassId) is { IsMaintenance: false } pass
            && !(GoldPassAPI.FindLatest(goldPassId) is { } held && GoldPassAPI.IsNotExpired(held.EndDate)))
            return PurchaseAsync(useSaleIap ? pass.SaleIapId : pass.IapId, () => VipPassStore.Instance.Activate(goldPassId));
        VipPassStore.Instance.PurchaseRegisterFailed.Publish();
        return Refuse();
    }

    public Task<PurchaseStatus> PurchaseCollectingPassAsync(int collectingId, CollectingVipStatus status)
    {
        if (CollectingMasterAPI.GetCollectingEntityAt(TimeUtility.NowSeconds)?.CollectingId != collectingId)
        {
            CollectingStore.Instance.EventEndedOnPurchase.Publish();
            return Refuse();
        }
        var type = status == CollectingVipStatus.Gold ? VipPassType.Gold : VipPassType.Platinum;
        if (CollectingMasterAPI.GetCollectingVipPassEntity(collectingId, type) is not { } pass
            || CollectingAPI.HasVipPass(collectingId, status)) return Refuse();
        return PurchaseAsync(pass.IapId, () => CollectingStore.Instance.OnGrantVipPass(new(collectingId, status)));
    }

    static Task<PurchaseStatus> Refuse() => Task.FromResult(PurchaseStatus.Cancelled);

    /// <summary>Something that another store activates.</summary>
    /// <param name="activate">Runs as soon as it is paid, together with the receipt: nobody else has to do it.</param>
    public Task<PurchaseStatus> PurchaseAsync(int iapId, Action activate) => PurchaseAsync(iapId, 0, false, _ => activate());

    async Task<PurchaseStatus> PurchaseAsync(int iapId, int packId, bool isViaAppeal, Action<ProductDto> deliver)
    {
        if (IsPurchasing) return PurchaseStatus.Processing;
        if (IapProductAPI.GetProduct(iapId) is not { } product) return PurchaseStatus.StoreFailed;
        if (!PurchaseAgeConfirmStore.Instance.CheckPurchase(iapId)) return PurchaseStatus.Cancelled;
        IsPurchasing = true;
        try
        {
            return await PayAsync(product, packId, isViaAppeal, deliver);
        }
        finally
        {
            IsPurchasing = false;
        }
    }

    async Task<PurchaseStatus> PayAsync(ProductDto product, int packId, bool isViaAppeal, Action<ProductDto> deliver)
    {
        // One that is still open was never answered.
        var transactionId = ReceiptAPI.FindByStatus(PurchaseStatus.Processing, product.ProductId, null)?.TransactionId
            ?? Guid.NewGuid().ToString("N");
        var receiptId = ReceiptAPI.FindByStatus(PurchaseStatus.Processing, product.ProductId, transactionId)?.Id
            ?? ReceiptAPI.AddReceipt(product.IapId, packId, product.ProductId, transactionId, product.Price, "", PurchaseStatus.Processing, isViaAppeal);
        try
        {
            await Platform.BuyAsync(product.ProductId, transactionId, CancellationToken.None);
        }
        catch (Exception failure)
        {
            // Only a refusal is sure: after anything else it may have been sold.
            var code = (int)((failure as HttpRequestException)?.StatusCode ?? 0);
            ReceiptAPI.UpdateReceipt(receiptId, code is > 0 and < 500 ? PurchaseStatus.StoreFailed : PurchaseStatus.Processing, null, null,
                code, "", failure.Message);
            return PurchaseStatus.StoreFailed;
        }
        await CompleteAsync(receiptId, transactionId, product, deliver);
        return PurchaseStatus.Completed;
    }

    async Task CompleteAsync(int receiptId, string transactionId, ProductDto product, Action<ProductDto> deliver)
    {
        RecordStore.Instance.Together(() =>
        {
            ReceiptAPI.UpdateReceipt(receiptId, PurchaseStatus.Completed, null, null, 0, "", "");
            deliver(product);
        });
        // What was on offer may be gone now.
        BuildCoinRows();
        EventBus.Instance.Publish(new RefreshShopAppealsAction(ShopPackMasterAPI.GetPacksOnSale(), CoinRows));
        Analytics.TrackStorePurchase(new(product.Price, "JPY", transactionId), product.IapId);
        try
        {
            await GameApi.Instance.FetchUserInformation();
        }
        catch (Exception unanswered)
        {
            Log.Warning($"bought gems show with the next answer of the backend: {unanswered.Message}");
        }
    }

    /// <summary>Gems and tickets come from the platform's store itself.</summary>
    void HandOver(ProductDto product, RewardRouteKey route)
    {
        _lastPurchaseRewards.AddRange(product.Items);
        ItemAcquisitionActions.NotifyAcquired([.. product.Items.Where(item => !RewardEntryFactory.IsServerCurrency(item.Type))], route);
    }
}
