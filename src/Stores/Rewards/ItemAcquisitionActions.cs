using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// The way by which every feature gives the player something. What the backend keeps may fail; then all of it waits in the
/// gift box, or nothing was given at all and the caller gives back what was paid. Everything else is the game's own and arrives.
/// </summary>
public static class ItemAcquisitionActions
{
    public static Task AcquireAsync(RewardEntry reward, bool isSendToGiftBoxOnError, bool isShowErrorPopupOnSendToGiftBox,
        bool isSuppressErrorPopup, bool isSendActionLog,
        CancellationToken cancellation) =>
            AcquireAsync([reward], isSendToGiftBoxOnError, isShowErrorPopupOnSendToGiftBox, isSuppressErrorPopup, isSendActionLog,
                cancellation);

    /// <exception cref="GiftBoxFallbackException">The player has everything, but part of it in the gift box.</exception>
    public static async Task AcquireAsync(IReadOnlyList<RewardEntry> rewards, bool isSendToGiftBoxOnError,
        bool isShowErrorPopupOnSendToGiftBox, bool isSuppressErrorPopup, bool isSendActionLog, CancellationToken cancellation)
    {
        // Rewards don't depend on a screen that has opened the wallet.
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
            await PaidGoods.DeliverAsync(() => { }, () => rewards, isSuppressErrorPopup, isSendActionLog, cancellation);
        }
        catch (GiftBoxFallbackException told) when (isShowErrorPopupOnSendToGiftBox)
        {
            await told.ShowAsync();
            throw;
        }
    }

    /// <summary>
    /// Puts what is the game's own into its place, and tells missions and badges of everything. Gems and tickets of the backend are only
    /// counted here, for whoever has fetched them: <see cref="PaidGoods"/> gives all kinds.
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

    /// <summary>Takes items, all or none, and tells missions of it.</summary>
    public static void NotifySpent(IReadOnlyList<ItemAmount> items) => RecordStore.Instance.InTransaction(() =>
    {
        InventoryStore.Spend(items);
        foreach (var item in items) PlayerMissionAPI.AddProgressByKey(MissionKeys.UseItem, (int)item.Type, item.Amount);
    });
}
