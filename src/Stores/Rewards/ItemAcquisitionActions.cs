using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// The way by which every feature gives the player something. What the backend keeps may fail; then all of it waits in the
/// gift box, or nothing was given at all and the caller gives back what was paid. Everything else is the game's own and arrives.
/// </summary>
public static class ItemAcquisitionActions
{
    public static Task AcquireAsync(RewardEntry reward, bool isSendToGiftBoxOnError, bool isShowErrorPopupOnSendToGiftBox, bool isSuppressErrorPopup, bool isSendActionLog,
        CancellationToken cancellation) => AcquireAsync([reward], isSendToGiftBoxOnError, isShowErrorPopupOnSendToGiftBox, isSuppressErrorPopup, isSendActionLog, cancellation);

    /// <exception cref="GiftBoxFallbackException">The player has everything, but part of it in the gift box.</exception>
    public static async Task AcquireAsync(IReadOnlyList<RewardEntry> rewards, bool isSendToGiftBoxOnError, bool isShowErrorPopupOnSendToGiftBox, bool isSuppressErrorPopup,
        bool isSendActionLog, CancellationToken cancellation)
    {
        List<RewardEntry> kept = [.. rewards.Where(reward => RewardEntryFactory.IsServerCurrency(reward.Item.Type))];
        List<RewardEntry> own = [.. rewards.Where(reward => !RewardEntryFactory.IsServerCurrency(reward.Item.Type))];
        // Rewards don't depend on a screen that has opened the wallet.
        CurrencyWalletStore.Instance.RegisterActions();
        if (!isSendToGiftBoxOnError)
        {
            if (kept.Count > 0) await EventBus.Instance.PublishAsync(new AcquireServerCurrencyAction(kept, isSuppressErrorPopup, isSendActionLog), cancellation);
            NotifyAcquired([.. own, .. kept], isSendActionLog);
            return;
        }

        // Nothing is lost when the game is closed before the backend has answered: until then it waits in the gift box.
        List<PlayerGiftBoxRecord> waiting = [];
        RecordStore.Instance.Together(() =>
        {
            NotifyAcquired(own, isSendActionLog);
            waiting = PutIntoGiftBox(kept);
        });
        Exception? failure = null;
        // One by one: each arrives or stays.
        foreach (var (reward, gift) in kept.Zip(waiting))
        {
            try
            {
                await EventBus.Instance.PublishAsync(new AcquireServerCurrencyAction([reward], isSuppressErrorPopup, isSendActionLog), cancellation);
                GiftBoxStore.TakeOut(gift);
                NotifyAcquired([reward], isSendActionLog);
            }
            catch (DuplicateFreeCoinException)
            {
                // The player has it already, from a try whose answer got lost.
                GiftBoxStore.TakeOut(gift);
            }
            catch (Exception lost)
            {
                failure ??= lost;
            }
        }
        if (failure is null) return;
        var told = new GiftBoxFallbackException(failure);
        if (isShowErrorPopupOnSendToGiftBox)
        {
            await ErrorPopupUtility.ShowPopupAsync(told.Title, told.Message, ErrorPopupTexts.CloseLabel);
            told.IsShown = true;
        }
        throw told;
    }

    static List<PlayerGiftBoxRecord> PutIntoGiftBox(List<RewardEntry> rewards)
    {
        if (rewards.Count == 0) return [];
        var description = CommonTexts.GetText("direct_acquire_fail_item_gift_box_desc");
        return GiftBoxStore.Put([.. rewards.Select(reward => new GiftItemDto(reward.Item, reward.RouteKey, description, reward.ValidateId, reward.RewardKey))]);
    }

    /// <summary>Puts what is the game's own into its place, and tells missions and badges of everything.</summary>
    public static void NotifyAcquired(IReadOnlyList<RewardEntry> rewards, bool isSendActionLog)
    {
        if (rewards.Count == 0) return;
        CurrencyWalletStore.Instance.RegisterActions();
        RecordStore.Instance.Together(() =>
        {
            InventoryStore.Instance.Add(rewards, isSendActionLog);
            foreach (var reward in rewards)
            {
                if (reward.Item.Type == ItemType.Furniture) PlayerMissionAPI.AddProgressByKey("furniture");
                else PlayerMissionAPI.AddProgressByKey("get_item", (int)reward.Item.Type, amount: reward.Item.Amount);
            }
            EventBus.Instance.Publish(new AcquireOstraCoinAction(rewards, isSendActionLog));
        });
        EventBus.Instance.Publish(new RefreshBadgeAction(NotificationType.HasUnrecognizedHideoutResource));
    }

    public static void NotifyAcquired(ItemAmount item, RewardRouteKey route) => NotifyAcquired([item], route);
    public static void NotifyAcquired(IReadOnlyList<ItemAmount> items, RewardRouteKey route) => NotifyAcquired(RewardEntryFactory.CreateAll(items, route), isSendActionLog: true);

    /// <summary>Takes items, all or none, and tells missions of it.</summary>
    public static void NotifySpent(IReadOnlyList<ItemAmount> items) => RecordStore.Instance.Together(() =>
    {
        InventoryStore.Spend(items);
        foreach (var item in items) PlayerMissionAPI.AddProgressByKey("use_item", (int)item.Type, amount: item.Amount);
    });
}
