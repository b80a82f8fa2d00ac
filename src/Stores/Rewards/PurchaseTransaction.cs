using Shared.Utility;

namespace Ostra.Stores;

/// <summary>A reward that waits in the gift box until the backend grants it.</summary>
sealed record PendingGrant(PlayerGiftBoxRecord Gift, RewardEntry Reward);

/// <summary>
/// Takes a price in items or in-game currency, and gives the goods, in one transaction: both are saved or neither. Only currency of the
/// backend is paid before that, and the payment is stored until the goods are delivered (<see cref="PendingPaymentAPI"/>). Goods that
/// the backend has to grant wait in the gift box until it has granted them, so that a lost connection costs the player nothing.
/// </summary>
/// <remarks>For prices in real money, see <see cref="ShopStore"/>.</remarks>
public static class PurchaseTransaction
{
    /// <summary>
    /// Buys goods for a price that can include currency of the backend. The payment is stored until the player
    /// has the goods: if anything fails in between, buying the same again delivers them without another payment.
    /// </summary>
    /// <param name="changes">Further changes to make in the same transaction.</param>
    /// <inheritdoc cref="DeliverAsync(Action, IReadOnlyList{RewardEntry})"/>
    public static async Task BuyAsync(SpendCurrencyAction price, Action changes, IReadOnlyList<RewardEntry> goods)
    {
        var local = price.SpendItems.Where(item => item.Type == ItemType.OstraCoin).Sum(item => item.Amount);
        if (!StatusAPI.HasOstraCoin(local)) throw CurrencyWalletStore.NotEnough();
        ItemAmount[] remote = [.. price.SpendItems.Where(item => item.Type != ItemType.OstraCoin)];
        var payment = remote.Length == 0 ? null : price.Payment ?? PendingPaymentAPI.Open(price);
        if (payment is not null) await EventBus.Instance.PublishAsync(price with { SpendItems = remote, Payment = payment });
        if (PendingPaymentAPI.IsSettled(payment)) return;
        await DeliverAsync(() =>
        {
            if (payment is not null) PendingPaymentAPI.Settle(payment);
            CurrencyWalletStore.Instance.SpendOstraCoin(price.SpendItems, price.SpendRoute);
            changes();
        }, goods);
    }

    /// <summary>Returns an action that only checks whether the price was paid earlier. If not, the action fails, and nothing is paid.</summary>
    internal static SpendCurrencyAction Recall(PlayerPaymentRecord payment, SpendCurrencyAction price) =>
        price with { Payment = payment, IsRecall = true };

    /// <summary>Buys goods for items of a single type: a currency, or a type of which the inventory stores the amount.</summary>
    /// <inheritdoc cref="BuyAsync(SpendCurrencyAction, Action, IReadOnlyList{RewardEntry})"/>
    public static Task SwapAsync(ItemAmount price, Action changes, IReadOnlyList<RewardEntry> goods)
    {
        if (IsCoin(price.Type)) return BuyAsync(PriceOf(price, goods), changes, goods);
        if (!ItemKind.Of(price.Type).IsCounted) throw new NotSupportedException($"not accepted as payment: {price.Type}");
        return DeliverAsync(() =>
        {
            ItemAcquisitionActions.NotifySpent([price]);
            changes();
        }, goods);
    }

    /// <summary>
    /// Whether the player has enough, or has begun to pay without getting an answer. Such a
    /// payment may have been charged already, so what the player has left doesn't matter for it.
    /// </summary>
    public static bool CanBuy(SpendCurrencyAction price)
    {
        if (price.SpendItems is not [var first, ..]) return true;
        var isCovered = IsCoin(first.Type) && Holdings.Of(first.Type, 0) >= price.SpendItems.Sum(item => (long)item.Amount);
        return isCovered || PendingPaymentAPI.IsBegun(price);
    }

    /// <inheritdoc cref="CanBuy"/>
    public static bool CanSwap(ItemAmount price, IReadOnlyList<RewardEntry> goods) =>
        IsCoin(price.Type) ? CanBuy(PriceOf(price, goods)) : Holdings.Of(price.Type, price.Id) >= price.Amount;

    static bool IsCoin(ItemType type) => ItemKind.Of(type).IsCurrency;
    static SpendCurrencyAction PriceOf(ItemAmount price, IReadOnlyList<RewardEntry> goods) =>
        new([price], RewardItems: [.. goods.Select(reward => reward.Item)]);

    /// <param name="pay">Takes the price and saves the purchase. If it throws, nothing has changed.</param>
    /// <exception cref="GiftBoxFallbackException">The player has received everything, but some of it is still in the gift box.</exception>
    public static Task DeliverAsync(Action pay, IReadOnlyList<RewardEntry> goods) => DeliverAsync(pay, () => goods);

    /// <param name="goods">Returns the goods. Called after the price was paid.</param>
    /// <inheritdoc cref="DeliverAsync(Action, IReadOnlyList{RewardEntry})"/>
    public static Task DeliverAsync(Action pay, Func<IReadOnlyList<RewardEntry>> goods, bool isSuppressErrorPopup = true,
        bool isSendActionLog = true, CancellationToken cancellation = default)
    {
        IReadOnlyList<PendingGrant> waiting = [];
        RecordStore.Instance.InTransaction(() =>
        {
            pay();
            waiting = HandOver(goods(), isSendActionLog);
        });
        return FetchAsync(waiting, isSuppressErrorPopup, isSendActionLog, cancellation);
    }

    /// <summary>
    /// Gives goods as part of the caller's transaction. Those that the backend has to grant wait in
    /// the gift box until it has answered, so that nothing is lost if the game is closed before that.
    /// </summary>
    /// <returns>The goods that only the backend can grant. Pass them to <see cref="FetchAsync"/>.</returns>
    internal static IReadOnlyList<PendingGrant> HandOver(IReadOnlyList<RewardEntry> goods, bool isSendActionLog = true)
    {
        var byBackend = goods.ToLookup(reward => RewardEntryFactory.IsServerCurrency(reward.Item.Type));
        ItemAcquisitionActions.NotifyAcquired([.. byBackend[false]], isSendActionLog);
        if (!byBackend[true].Any()) return [];
        var description = CommonTexts.GetText("direct_acquire_fail_item_gift_box_desc");
        var gifts = GiftBoxStore.Put([.. byBackend[true]
            .Select(reward => new GiftItemDto(reward.Item, reward.RouteKey, description, reward.ValidateId, reward.RewardKey))]);
        return [.. gifts.Zip(byBackend[true], (gift, reward) => new PendingGrant(gift, reward with { RewardKey = GiftBoxStore.KeyOf(gift) }))];
    }

    /// <exception cref="GiftBoxFallbackException">The player has received everything, but some of it is still in the gift box.</exception>
    internal static async Task FetchAsync(IReadOnlyList<PendingGrant> waiting, bool isSuppressErrorPopup = true,
        bool isSendActionLog = true, CancellationToken cancellation = default)
    {
        if (!await RecordStore.Instance.IsCommittedAsync()) return;
        Exception? failure = null;
        // One request for each, so that a failure doesn't affect the others.
        foreach (var (gift, reward) in waiting)
        {
            try
            {
                await EventBus.Instance.PublishAsync(new AcquireServerCurrencyAction([reward], isSuppressErrorPopup, isSendActionLog),
                    cancellation);
            }
            catch (DuplicateFreeCoinException)
            {
                // The player has it already, from a try whose answer got lost.
            }
            catch (Exception unanswered)
            {
                failure ??= unanswered;
                // Without a connection, each further request would make the player wait again.
                if (unanswered is BackendErrorException { IsRefused: false }) break;
                continue;
            }
            // The player has taken it out of the gift box meanwhile.
            if (gift.IsReceived) continue;
            RecordStore.Instance.InTransaction(() =>
            {
                ItemAcquisitionActions.NotifyAcquired([reward], isSendActionLog);
                GiftBoxStore.TakeOut(gift);
            });
        }
        if (failure is null) return;
        throw new GiftBoxFallbackException(failure)
        {
            Waiting = [.. waiting.Where(good => !good.Gift.IsReceived).Select(good => good.Reward.Item)],
        };
    }
}
