using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// Gives items to the player, for all features. Only items that the backend has to grant can fail:
/// they then wait in the gift box, or nothing is given at all and the caller has to return the price.
/// </summary>
public static class ItemAcquisitionActions
{
    public static Task AcquireAsync(RewardEntry reward, bool isSendToGiftBoxOnError, bool isShowErrorPopupOnSendToGiftBox,
        bool isSuppressErrorPopup, bool isSendActionLog,
        CancellationToken cancellation) =>
            AcquireAsync([reward], isSendToGiftBoxOnError, isShowErrorPopupOnSendToGiftBox, isSuppressErrorPopup, isSendActionLog,
                cancellation);

    /// <exception cref="GiftBoxFallbackException">The player has received everything, but some of it is still in the gift box.</exception>
    public static async Task AcquireAsync(IReadOnlyList<RewardEntry> rewards, bool isSendToGiftBoxOnError,
        bool isShowErrorPopupOnSendToGiftBox, bool isSuppressErrorPopup, bool isSendActionLog, CancellationToken cancellation)
    {
        if (!isSendToGiftBoxOnError)
        {
            List<RewardEntry> kept = [.. rewards.Where(reward => RewardEntryFactory.IsServerCurrency(reward.Item.Type))];
            if (kept.Count > 0)
                await EventBus.Instance.PublishAsync(new AcquireServerCurrencyAction(kept, isSuppressErrorPopup, isSendActionLog),
                    cancellation);
            NotifyAcquired(rewards, isSendActionLog);
            return;
        }
        try
        {
            await PurchaseTransaction.DeliverAsync(() => { }, () => rewards, isSuppressErrorPopup, isSendActionLog, cancellation);
        }
        catch (GiftBoxFallbackException told) when (isShowErrorPopupOnSendToGiftBox)
        {
            await told.ShowAsync();
            throw;
        }
    }

    /// <summary>
    /// Gives the items that the game stores itself, and updates missions and badges for all items. Doesn't give gems and tickets that the
    /// backend stores: the caller must have received them from the backend before. <see cref="PurchaseTransaction"/> gives all kinds of items.
    /// </summary>
    public static void NotifyAcquired(IReadOnlyList<RewardEntry> rewards, bool isSendActionLog)
    {
        if (rewards.Count == 0) return;
        RecordStore.Instance.InTransaction(() =>
        {
            foreach (var reward in InventoryStore.Instance.Add(rewards, isSendActionLog))
            {
                if (reward.Item.Type == ItemType.Furniture) PlayerMissionAPI.AddProgressByKey(MissionKeys.Furniture);
                else PlayerMissionAPI.AddProgressByKey(MissionKeys.GetItem, (int)reward.Item.Type, reward.Item.Amount);
            }
            EventBus.Instance.Publish(new AcquireOstraCoinAction(rewards, isSendActionLog));
        });
        BadgeStore.Instance.RefreshBelongings();
        EventBus.Instance.Publish(new RefreshBadgeAction(NotificationType.HasUnrecognizedHideoutResource));
    }

    public static void NotifyAcquired(ItemAmount item, RewardRouteKey route) => NotifyAcquired([item], route);
    public static void NotifyAcquired(IReadOnlyList<ItemAmount> items, RewardRouteKey route) =>
        NotifyAcquired(RewardEntryFactory.CreateAll(items, route), isSendActionLog: true);

    /// <summary>Takes all of these items or none, and updates missions. Currencies aren't taken.</summary>
    public static void NotifySpent(IReadOnlyList<ItemAmount> items) => RecordStore.Instance.InTransaction(() =>
    {
        InventoryStore.Spend(items);
        foreach (var item in items) PlayerMissionAPI.AddProgressByKey(MissionKeys.UseItem, (int)item.Type, item.Amount);
    });
}
