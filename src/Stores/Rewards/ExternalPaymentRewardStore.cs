using Shared.Utility;

namespace Ostra.Stores;

/// <summary>What was bought in the web shop. Coins and tickets reach the account there; everything else comes from here.</summary>
public sealed class ExternalPaymentRewardStore : LazySingleton<ExternalPaymentRewardStore>
{
    readonly List<GiftItemDto> _items = [], _passes = [];

    /// <summary>What came in last, for the popup that says thank you.</summary>
    public IReadOnlyList<GiftItemDto> ItemRewards => _items;
    /// <inheritdoc cref="ItemRewards"/>
    public IReadOnlyList<GiftItemDto> PassRewards => _passes;

    /// <inheritdoc cref="OfferWallRewardActions.ReceiveAsync"/>
    public async Task ReceiveAsync(UserInformationModel account, CancellationToken cancellation)
    {
        _items.Clear();
        _passes.Clear();
        var offered = account.ExternalPaymentRewards;
        foreach (var payment in offered)
            Data.RecordStore.Instance.Together(() =>
            {
                // A pass can't begin while the one before runs: the backend keeps the purchase until then.
                if (Contents(payment).Any(row => IsPass(row) && VipPassStore.IsRunning(row.ItemId)) || ExternalPaymentRewardAPI.RegisterTransactions([payment.TransactionId]).Count == 0) return;
                Deliver(payment);
            });
        await OutsideReports.TellAsync(ExternalPaymentRewardAPI.GetPendingTransactionIds(), [.. offered.Select(payment => payment.TransactionId)], GameApi.Instance.ReceiveExternalPaymentReward,
            ExternalPaymentRewardAPI.MarkTracked, ExternalPaymentRewardAPI.MarkFailed, cancellation);
    }

    static bool IsPass(Data.OapProductDetailEntity row) => (ItemType)row.ItemType is ItemType.GoldPass or ItemType.PlatinumPass;
    static IEnumerable<Data.OapProductDetailEntity> Contents(OapPurchaseDto payment) => payment.Products.SelectMany(product => OapAPI.GetProductDetailEntities(product.OapProductId));

    void Deliver(OapPurchaseDto payment)
    {
        foreach (var product in payment.Products.Where(product => OapAPI.GetProductDetailEntities(product.OapProductId).Count == 0))
            ActionLog.Send(ActionLogType.ExternalPaymentNotRegisterMaster, $"{product.OapProductId},{payment.TransactionId}");
        foreach (var row in Contents(payment))
        {
            var item = new ItemAmount((ItemType)row.ItemType, row.ItemVal, $"{row.ItemId}");
            if (item.Type is ItemType.Coin or ItemType.FreeCoin or ItemType.GachaTicket) continue;
            var gift = new GiftItemDto(item, new(RewardRoute.AppPayReward, $"{payment.TransactionId}.{row.OapProductId}.{row.OapProductDetailId}"), OapAPI.GetProductEntity(row.OapProductId)?.Description ?? "");
            (IsPass(row) ? _passes : _items).Add(gift);
            if (IsPass(row)) VipPassStore.Instance.Activate(row.ItemId, silent: true);
            else GiftBoxStore.Put([gift]);
        }
    }
}
