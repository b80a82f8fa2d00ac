using System.Globalization;

namespace Ostra.Stores;

/// <summary>Purchases with real money whose answer never came: if the platform's store has sold them, the player gets them.</summary>
partial class ShopStore
{
    /// <summary>Whether something has come late that the player hasn't been told of. Asking counts as telling.</summary>
    public bool TakeRestored()
    {
        var hasRestored = Settings.Has(SettingKeys.HasRestoredPurchase);
        Settings.Delete(SettingKeys.HasRestoredPurchase);
        return hasRestored;
    }

    /// <summary>Also for what was paid with gems. The game may end again before the player is told.</summary>
    internal void NoteRestored() => Settings.Set(SettingKeys.HasRestoredPurchase, 1);

    internal async Task FinishPurchasesAsync()
    {
        if (IsPurchasing) return;
        IsPurchasing = true;
        try
        {
            foreach (var receipt in ReceiptAPI.GetAll().Where(row => row.Status == (int)PurchaseStatus.Processing).ToList())
                await FinishAsync(receipt);
        }
        finally
        {
            IsPurchasing = false;
        }
    }

    async Task FinishAsync(PlayerReceiptRecord receipt)
    {
        if (!await Platform.IsSoldAsync(receipt.ProductId, receipt.TransactionId, CancellationToken.None))
            ReceiptAPI.UpdateReceipt(receipt.Id, PurchaseStatus.StoreFailed, null, null, 0, "", "never sold");
        else if (IapProductAPI.GetProduct(receipt.IapId) is { } product)
        {
            await CompleteAsync(receipt, product);
            NoteRestored();
        }
    }

    void Deliver(PlayerReceiptRecord receipt, ProductDto product)
    {
        if (receipt.PackId != 0) DeliverPack(receipt.PackId, product);
        else if (ShopCoinMasterAPI.GetShopCoinIdByIapId(receipt.IapId) is not 0 and var coin) DeliverCoin(coin, product);
        else if (CollectingMasterAPI.GetCollectingVipPassEntityOfIap(receipt.IapId) is { } collecting)
            CollectingStore.Instance.OnGrantVipPass(new(collecting.CollectingId, (CollectingVipStatus)collecting.VipType));
        else if (PassOf(receipt.IapId) is { } pass)
            // No find: missions that ask for things don't count it.
            InventoryStore.Instance.Add([RewardEntryFactory.Create(pass, new(RewardRoute.PurchaseShopCoin, receipt.IapId))], sendLog: true);
        else BankStore.Instance.CloseRank(receipt.IapId, receipt.CreateDate);
    }

    /// <summary>Passes also exist as things that one can be given.</summary>
    static ItemAmount? PassOf(int iapId)
    {
        if ((GoldPassMasterAPI.FindGoldPassByIap(iapId) ?? GoldPassMasterAPI.FindGoldPassBySaleIap(iapId)) is { } vip)
            return One((VipPassType)vip.VipPassType == VipPassType.Gold ? ItemType.GoldPass : ItemType.PlatinumPass, vip.GoldPassId);
        if (UserLevelPassMasterAPI.GetPassByIap(iapId) is { } level) return One(ItemType.PremiumPlayerPass, level.UserLevelPassId);
        if (StageClearPassMasterAPI.GetPasses().FirstOrDefault(pass => pass.IapId == iapId) is { } maps)
            return One(ItemType.PremiumStageClearPass, maps.StageClearPassId);
        if (GamePassMasterAPI.FindDetailByIap(iapId) is { } training)
            return One(ItemType.PremiumCharaTrainingPass, training.GamePassDetailId);
        return null;

        static ItemAmount One(ItemType type, int id) => new(type, 1, id.ToString(CultureInfo.InvariantCulture));
    }
}
