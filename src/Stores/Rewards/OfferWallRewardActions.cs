using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Puts rewards of the offer wall into the gift box. The backend is told afterwards, again and again until that succeeds.</summary>
public static class OfferWallRewardActions
{
    /// <param name="dto">The account as the backend has just returned it.</param>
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
