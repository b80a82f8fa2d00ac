using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Brings to the player what was paid for in the web shop. The backend hears of it afterwards, as often as it takes.</summary>
public static class ExternalPaymentRewardActions
{
    /// <param name="dto">As the backend has just told it.</param>
    public static async Task ReceiveAsync(UserInformationModel dto, CancellationToken cancellation)
    {
        var store = ExternalPaymentRewardStore.Instance;
        await EventBus.Instance.PublishAsync(new LoadExternalPaymentRewardsAction(dto), cancellation);
        var due = store.PendingRewards;
        if (due.Count == 0) return;
        RecordStore.Instance.InTransaction(() =>
        {
            ExternalPaymentRewardAPI.RegisterTransactions(due.Select(payment => payment.TransactionId));
            GiftBoxStore.Put(store.ItemRewards);
            foreach (var (pass, date) in store.PassRewards)
                EventBus.Instance.Publish(new RegisterVipPassPurchaseAction(pass.Item.Id,
                    date, Silent: true));
        });
        store.AddNews();
        Report(due);
        if (store.PassRewards.Count > 0) await EventBus.Instance.PublishAsync(new ReceiveVipPassPurchaseRewardsAction(), cancellation);
        await EventBus.Instance.PublishAsync(new ReceiveExternalPaymentRewardsAction(due), cancellation);
    }

    /// <summary>A payment counts once with all its money, under the first product in it.</summary>
    static void Report(IEnumerable<OapPurchaseDto> payments)
    {
        foreach (var payment in payments)
            if (payment.Products is [var product, ..]) Analytics.OapPurchase(payment.TransactionId, payment.Price, product.OapProductId);
    }
}
