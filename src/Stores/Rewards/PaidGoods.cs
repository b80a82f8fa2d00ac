using Ostra.Data;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// Hands over what has a price in the game's own things. Price and goods change hands in one moment: either both or neither.
/// What the backend has to grant waits in the gift box until it has, so that a lost connection costs the player nothing.
/// </summary>
public static class PaidGoods
{
    /// <summary>
    /// For a price that may have coins of the backend in it. They stay known as paid until the goods are the player's: whatever
    /// breaks off in between, buying the same again brings them and costs nothing more.
    /// </summary>
    /// <param name="note">What the purchase changes beside the goods.</param>
    /// <inheritdoc cref="DeliverAsync(Action, IReadOnlyList{RewardEntry})"/>
    public static async Task BuyAsync(SpendCurrencyAction price, Action note, IReadOnlyList<RewardEntry> goods)
    {
        CurrencyWalletStore.Instance.RegisterActions();
        var local = price.SpendItems.Where(item => item.Type == ItemType.OstraCoin).Sum(item => item.Amount);
        if (!StatusAPI.HasOstraCoin(local)) throw CurrencyWalletStore.NotEnough();
        ItemAmount[] remote = [.. price.SpendItems.Where(item => item.Type != ItemType.OstraCoin)];
        var payment = remote.Length == 0 ? null : PaymentAPI.Open(price);
        if (payment is not null) await EventBus.Instance.PublishAsync(price with { SpendItems = remote, Payment = payment });
        await DeliverAsync(() =>
        {
            if (payment is not null) PaymentAPI.Close(payment);
            CurrencyWalletStore.Instance.SpendOstraCoin(price.SpendItems, price.SpendRoute);
            note();
        }, goods);
    }

    /// <param name="pay">Takes the price and notes the purchase. When it fails nothing has happened.</param>
    /// <exception cref="GiftBoxFallbackException">Everything is the player's, but some of it is still in the gift box.</exception>
    public static Task DeliverAsync(Action pay, IReadOnlyList<RewardEntry> goods) => DeliverAsync(pay, () => goods);

    /// <param name="goods">Known when the price is paid.</param>
    /// <inheritdoc cref="DeliverAsync(Action, IReadOnlyList{RewardEntry})"/>
    public static async Task DeliverAsync(Action pay, Func<IReadOnlyList<RewardEntry>> goods, bool isSuppressErrorPopup = true, bool isSendActionLog = true, CancellationToken cancellation = default)
    {
        // Nothing is lost when the game is closed before the backend has answered: until then it waits in the gift box.
        List<(PlayerGiftBoxRecord Gift, RewardEntry Reward)> waiting = [];
        RecordStore.Instance.Together(() =>
        {
            pay();
            var byBackend = goods().ToLookup(reward => RewardEntryFactory.IsServerCurrency(reward.Item.Type));
            ItemAcquisitionActions.NotifyAcquired([.. byBackend[false]], isSendActionLog);
            var description = CommonTexts.GetText("direct_acquire_fail_item_gift_box_desc");
            if (byBackend[true].Any())
                waiting = [.. GiftBoxStore.Put([.. byBackend[true].Select(reward => new GiftItemDto(reward.Item, reward.RouteKey, description, reward.ValidateId, reward.RewardKey))]).Zip(byBackend[true])];
        });
        Exception? failure = null;
        // One by one: each arrives or stays.
        foreach (var (gift, reward) in waiting)
        {
            try
            {
                await EventBus.Instance.PublishAsync(new AcquireServerCurrencyAction([reward], isSuppressErrorPopup, isSendActionLog), cancellation);
            }
            catch (DuplicateFreeCoinException)
            {
                // The player has it already, from a try whose answer got lost.
            }
            catch (Exception unanswered)
            {
                failure ??= unanswered;
                continue;
            }
            RecordStore.Instance.Together(() =>
            {
                ItemAcquisitionActions.NotifyAcquired([reward], isSendActionLog);
                GiftBoxStore.TakeOut(gift);
            });
        }
        if (failure is not null) throw new GiftBoxFallbackException(failure);
    }
}
