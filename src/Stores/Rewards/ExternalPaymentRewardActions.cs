using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Gives the player what they have bought in the web shop. The backend is told afterwards, again and again until that succeeds.</summary>
public static class ExternalPaymentRewardActions
{
    /// <param name="dto">The account as the backend has just returned it.</param>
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

    /// <summary>Reports each payment to the analytics once, with its full price and its first product.</summary>
    static void Report(IEnumerable<OapPurchaseDto> payments)
    {
        foreach (var payment in payments)
            if (payment.Products is [var product, ..]) Analytics.OapPurchase(payment.TransactionId, payment.Price, product.OapProductId);
    }
}
