using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The player has it, in the gift box, and the backend hasn't been asked yet.</summary>
sealed record WaitingGood(PlayerGiftBoxRecord Gift, RewardEntry Reward);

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
        var local = price.SpendItems.Where(item => item.Type == ItemType.OstraCoin).Sum(item => item.Amount);
        if (!StatusAPI.HasOstraCoin(local)) throw CurrencyWalletStore.NotEnough();
        ItemAmount[] remote = [.. price.SpendItems.Where(item => item.Type != ItemType.OstraCoin)];
        var payment = remote.Length == 0 ? null : price.Payment ?? PaymentAPI.Open(price);
        if (payment is not null) await EventBus.Instance.PublishAsync(price with { SpendItems = remote, Payment = payment });
        if (payment is { IsSettled: true }) return;
        await DeliverAsync(() =>
        {
            if (payment is not null) PaymentAPI.Settle(payment);
            CurrencyWalletStore.Instance.SpendOstraCoin(price.SpendItems, price.SpendRoute);
            note();
        }, goods);
    }

    /// <summary>The same price, but only if it was paid before.</summary>
    internal static SpendCurrencyAction Recall(PlayerPaymentRecord payment, SpendCurrencyAction price) =>
        price with { Payment = payment, IsRecall = true };

    /// <summary>For a price in one kind of thing, be it coins or something that is counted.</summary>
    /// <inheritdoc cref="BuyAsync(SpendCurrencyAction, Action, IReadOnlyList{RewardEntry})"/>
    public static Task SwapAsync(ItemAmount price, Action note, IReadOnlyList<RewardEntry> goods)
    {
        if (IsCoin(price.Type)) return BuyAsync(PriceOf(price, goods), note, goods);
        if (!ItemKind.Of(price.Type).IsCounted) throw new NotSupportedException($"nothing is swapped for {price.Type}");
        return DeliverAsync(() =>
        {
            ItemAcquisitionActions.NotifySpent([price]);
            note();
        }, goods);
    }

    /// <summary>The player has as much, or has paid it already without getting an answer.</summary>
    public static bool CanSwap(ItemAmount price, IReadOnlyList<RewardEntry> goods) =>
        Holdings.Of(price.Type, price.Id) >= price.Amount || IsCoin(price.Type) && PaymentAPI.IsBegun(PriceOf(price, goods));

    static bool IsCoin(ItemType type) => ItemKind.Of(type).IsMoney;
    static SpendCurrencyAction PriceOf(ItemAmount price, IReadOnlyList<RewardEntry> goods) =>
        new([price], RewardItems: [.. goods.Select(reward => reward.Item)]);

    /// <param name="pay">Takes the price and notes the purchase. When it fails nothing has happened.</param>
    /// <exception cref="GiftBoxFallbackException">Everything is the player's, but some of it is still in the gift box.</exception>
    public static Task DeliverAsync(Action pay, IReadOnlyList<RewardEntry> goods) => DeliverAsync(pay, () => goods);

    /// <param name="goods">Known when the price is paid.</param>
    /// <inheritdoc cref="DeliverAsync(Action, IReadOnlyList{RewardEntry})"/>
    public static Task DeliverAsync(Action pay, Func<IReadOnlyList<RewardEntry>> goods, bool isSuppressErrorPopup = true,
        bool isSendActionLog = true, CancellationToken cancellation = default)
    {
        IReadOnlyList<WaitingGood> waiting = [];
        RecordStore.Instance.InTransaction(() =>
        {
            pay();
            waiting = HandOver(goods(), isSendActionLog);
        });
        return FetchAsync(waiting, isSuppressErrorPopup, isSendActionLog, cancellation);
    }

    /// <summary>
    /// For deeds that have more to do in the moment in which the player gets something. Nothing is lost when the game is closed before
    /// the backend has answered: until then it waits in the gift box.
    /// </summary>
    /// <returns>What only the backend can grant: <see cref="FetchAsync"/>.</returns>
    internal static IReadOnlyList<WaitingGood> HandOver(IReadOnlyList<RewardEntry> goods, bool isSendActionLog = true)
    {
        var byBackend = goods.ToLookup(reward => RewardEntryFactory.IsServerCurrency(reward.Item.Type));
        ItemAcquisitionActions.NotifyAcquired([.. byBackend[false]], isSendActionLog);
        if (!byBackend[true].Any()) return [];
        var description = CommonTexts.GetText("direct_acquire_fail_item_gift_box_desc");
        return [.. GiftBoxStore.Put([.. byBackend[true]
            .Select(reward => new GiftItemDto(reward.Item, reward.RouteKey, description, reward.ValidateId, reward.RewardKey))])
            .Zip(byBackend[true], (gift, reward) => new WaitingGood(gift, reward with { RewardKey = GiftBoxStore.KeyOf(gift) }))];
    }

    /// <exception cref="GiftBoxFallbackException">Everything is the player's, but some of it is still in the gift box.</exception>
    internal static async Task FetchAsync(IReadOnlyList<WaitingGood> waiting, bool isSuppressErrorPopup = true,
        bool isSendActionLog = true, CancellationToken cancellation = default)
    {
        if (!await RecordStore.Instance.IsCommittedAsync()) return;
        Exception? failure = null;
        // One by one: each arrives or stays.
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
                // Without a connection each of the others would keep the player waiting anew.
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
