using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Brings rewards of the offer wall to the gift box. The backend hears of it afterwards, as often as it takes.</summary>
public static class OfferWallRewardActions
{
    /// <param name="dto">As the backend has just told it.</param>
    public static async Task ReceiveAsync(UserInformationModel dto, CancellationToken cancellation)
    {
        var store = OfferWallStore.Instance;
        await EventBus.Instance.PublishAsync(new LoadOfferWallRewardsAction(dto), cancellation);
        var due = store.PendingRewards;
        if (due.Count == 0) return;
        RecordStore.Instance.InTransaction(() =>
        {
            GiftBoxStore.Put(store.RewardEntries);
            OfferWallRewardAPI.AddAchievedIds(due.Select(reward => reward.AchievedId));
        });
        await EventBus.Instance.PublishAsync(new ReceiveOfferWallRewardsAction(due), cancellation);
    }
}
