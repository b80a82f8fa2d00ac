using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Rewards that were earned on the offer wall. Each is given once; the backend hears of it afterwards, as often as it takes.</summary>
public static class OfferWallRewardActions
{
    /// <param name="account">As the backend has just told it.</param>
    public static async Task ReceiveAsync(UserInformationModel account, CancellationToken cancellation)
    {
        var offered = account.OfferWallRewards.Where(reward => TimeUtility.IsWithinPeriodForVersion(reward.StartDate, reward.EndDate, reward.VersionIos, reward.VersionAndroid)).ToList();
        var known = OfferWallRewardAPI.GetAchievedIds();
        var due = offered.FindAll(reward => !known.Contains(reward.AchievedId));
        if (due.Count > 0)
            Data.RecordStore.Instance.Together(() =>
            {
                GiftBoxStore.Put(
                [
                    .. from reward in due
                       let item = new ItemAmount((ItemType)reward.ItemType, reward.ItemAmount, $"{reward.ItemId}")
                       select new GiftItemDto(item, new(RewardRoute.OfferWallReward, reward.AchievedId), reward.Message, reward.ValidateId,
                           RewardEntryFactory.IsServerCurrency(item.Type) ? RewardKeyFactory.ForOfferWallReward(reward.AchievedId, item) : null),
                ]);
                OfferWallRewardAPI.AddAchievedIds(due.Select(reward => reward.AchievedId));
            });
        await OutsideReports.TellAsync(OfferWallRewardAPI.GetPendingAchievedIds(), [.. offered.Select(reward => reward.AchievedId)], GameApi.Instance.ReceiveOfferWallReward,
            OfferWallRewardAPI.MarkTracked, OfferWallRewardAPI.MarkFailed, cancellation);
    }
}
