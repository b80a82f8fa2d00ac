namespace Ostra.Stores;

/// <summary>
/// This part: purchases with real money. The receipt is saved before the platform's store is asked, and completed in the same transaction
/// that gives the player the goods. If the store's answer gets lost, the next try continues the same purchase, so that nobody pays twice.
/// </summary>
partial class ShopStore
{
    readonly List<ItemAmount> _lastPurchaseRewards = [];

    public IPlatformStore Platform { get; set; } = new BackendStore();
    /// <summary>Whether a purchase is running. Another one is refused in the meantime.</summary>
    public bool IsPurchasing { get; private set; }
    /// <summary>What came with the last purchase of gems or a pack, besides the gems. The player has it already.</summary>
    public IReadOnlyList<ItemAmount> LastPurchaseRewards => _lastPurchaseRewards;

    public Task<PurchaseStatus> PurchaseCoinAsync(int shopCoinId, bool isViaAppeal = false)
    {
        _lastPurchaseRewards.Clear();
        return PurchaseAsync(ShopCoinMasterAPI.GetIapId(shopCoinId), 0, isViaAppeal);
    }

    void DeliverCoin(int shopCoinId, ProductDto product)
    {
        ShopCoinAPI.IncrementPurchasedCount(shopCoinId);
        HandOver(product, new(RewardRoute.PurchaseShopCoin, shopCoinId));
    }

    /// <summary>Buys a pack. Refused if the player has already bought it as often as possible: an outdated offer may still be on the screen.</summary>
    public Task<PurchaseStatus> PurchasePackAsync(int shopPackId, bool isViaAppeal = false)
    {
        _lastPurchaseRewards.Clear();
        ShopPackStore.ResetBuyCountsIfDue();
        var isSoldOut = ShopPackMasterAPI.GetPack(shopPackId) is { MaxBuyableCount: > 0 and var most } && ShopPackAPI.GetBuyCount(shopPackId) >= most;
        return isSoldOut ? Refuse() : PurchaseAsync(ShopPackMasterAPI.GetIapId(shopPackId), shopPackId, isViaAppeal);
    }

    void DeliverPack(int shopPackId, ProductDto product)
    {
        ShopPackAPI.IncrementBuyCount(shopPackId);
        // This list includes the gems, which the backend grants.
        ShopIapPackHistoryAPI.AddHistory(shopPackId, IapProductAPI.GetProductItems(product.IapId));
        HandOver(product, new(RewardRoute.BuyShopPack, shopPackId));
    }

    /// <summary>Buys the gems in the gem jar (<see cref="BankStore"/>) at its current rank. Refused unless the jar is full and still open.</summary>
    public Task<PurchaseStatus> PurchaseBankRankAsync() =>
        BankStore.Instance.BuildView() is { IsPurchasable: true } view ? PurchaseAsync(view.IapId) : Refuse();

    /// <summary>Buys a pass, which starts as soon as it is paid. Refused while the previous one is running.</summary>
    public Task<PurchaseStatus> PurchaseVipPassAsync(int goldPassId, bool useSaleIap)
    {
        var isRunning = GoldPassAPI.FindLatest(goldPassId) is { } held && GoldPassAPI.IsNotExpired(held.EndDate);
        if (!isRunning && GoldPassMasterAPI.FindAvailableGoldPass(goldPassId) is { IsMaintenance: false } pass)
            return PurchaseAsync(useSaleIap ? pass.SaleIapId : pass.IapId);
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
        return PurchaseAsync(pass.IapId);
    }

    static Task<PurchaseStatus> Refuse() => Task.FromResult(PurchaseStatus.Cancelled);

    /// <summary>Buys a product. <see cref="Deliver"/> determines what the player gets.</summary>
    public async Task<PurchaseStatus> PurchaseAsync(int iapId, int packId = 0, bool isViaAppeal = false)
    {
        if (IsPurchasing) return PurchaseStatus.Processing;
        if (IapProductAPI.GetProduct(iapId) is not { } product) return PurchaseStatus.StoreFailed;
        if (!PurchaseAgeConfirmStore.Instance.CheckPurchase(iapId)) return PurchaseStatus.Cancelled;
        IsPurchasing = true;
        try
        {
            return await PayAsync(product, packId, isViaAppeal);
        }
        finally
        {
            IsPurchasing = false;
        }
    }

    async Task<PurchaseStatus> PayAsync(ProductDto product, int packId, bool isViaAppeal)
    {
        // If there is an open receipt, its purchase was never answered: continue that one.
        var receipt = ReceiptAPI.FindByStatus(PurchaseStatus.Processing, product.ProductId, null) ?? ReceiptAPI.Find(ReceiptAPI.AddReceipt(
            product.IapId, packId, product.ProductId, Guid.NewGuid().ToString("N"), product.Price, "", PurchaseStatus.Processing, isViaAppeal))!;
        try
        {
            await Platform.BuyAsync(product.ProductId, receipt.TransactionId, CancellationToken.None);
        }
        catch (Exception failure)
        {
            // Only a refusal is certain. After any other failure, the product may have been sold.
            var code = (int)((failure as HttpRequestException)?.StatusCode ?? 0);
            ReceiptAPI.UpdateReceipt(receipt.Id, code is > 0 and < 500 ? PurchaseStatus.StoreFailed : PurchaseStatus.Processing, null, null,
                code, "", failure.Message);
            return PurchaseStatus.StoreFailed;
        }
        await CompleteAsync(receipt, product);
        return PurchaseStatus.Completed;
    }

    async Task CompleteAsync(PlayerReceiptRecord receipt, ProductDto product)
    {
        RecordStore.Instance.InTransaction(() =>
        {
            ReceiptAPI.UpdateReceipt(receipt.Id, PurchaseStatus.Completed, null, null, 0, "", "");
            Deliver(receipt, product);
        });
        // The offers may have changed by this purchase.
        LookForOffers();
        Analytics.TrackStorePurchase(new(product.Price, "JPY", receipt.TransactionId), product.IapId);
        try
        {
            await GameApi.Instance.FetchUserInformation();
        }
        catch (Exception unanswered)
        {
            Log.Warning($"the balance will be updated with the backend's next answer: {unanswered.Message}");
        }
    }

    /// <summary>Gives the player the contents of a product, except gems and tickets: the platform's store grants those itself.</summary>
    void HandOver(ProductDto product, RewardRouteKey route)
    {
        _lastPurchaseRewards.AddRange(product.Items);
        ItemAcquisitionActions.NotifyAcquired([.. product.Items.Where(item => !RewardEntryFactory.IsServerCurrency(item.Type))], route);
    }
}
