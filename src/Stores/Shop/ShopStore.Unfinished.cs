using System.Globalization;

namespace Ostra.Stores;

/// <summary>This part: purchases with real money whose answer got lost. If the platform's store has sold the product, the player gets it.</summary>
partial class ShopStore
{
    /// <summary>Returns whether the player still has to be told about a purchase that was completed later. Returns true only once.</summary>
    public bool TakeRestored()
    {
        var hasRestored = Settings.Has(SettingKeys.HasRestoredPurchase);
        Settings.Delete(SettingKeys.HasRestoredPurchase);
        return hasRestored;
    }

    /// <summary>
    /// Remembers that the player has to be told about a purchase that was completed later, whether they paid with
    /// money or gems. This is saved, because the game may be closed before they are told.
    /// </summary>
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
            // Not NotifyAcquired: buying a pass doesn't count for missions to obtain items.
            InventoryStore.Instance.Add([RewardEntryFactory.Create(pass, new(RewardRoute.PurchaseShopCoin, receipt.IapId))], sendLog: true);
        else BankStore.Instance.CloseRank(receipt.IapId, receipt.CreateDate);
    }

    /// <summary>Returns the item that stands for a pass, or null if the product isn't a pass.</summary>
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
