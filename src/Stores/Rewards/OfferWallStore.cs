using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Rewards that were earned on the offer wall, each given once.</summary>
public sealed class OfferWallStore : LazySingleton<OfferWallStore>, IStore
{
    /// <summary>The rewards that were due when the account was last loaded.</summary>
    public IReadOnlyList<OapAchievementDto> PendingRewards { get; private set; } = [];

    /// <summary>These rewards as gifts for the gift box.</summary>
    public IReadOnlyList<GiftItemDto> RewardEntries { get; private set; } = [];

    public void RegisterActions(EventBus bus)
    {
        bus.RegisterAsync<LoadOfferWallRewardsAction>(OnLoadAsync);
        bus.RegisterAsync<ReceiveOfferWallRewardsAction>(OnReceiveAsync);
    }

    async Task OnLoadAsync(LoadOfferWallRewardsAction action, CancellationToken cancellation)
    {
        List<OapAchievementDto> offered =
            [.. action.Account.OfferWallRewards.Where(reward => TimeUtility.IsWithinPeriodForVersion(reward.StartDate, reward.EndDate,
                reward.VersionIos, reward.VersionAndroid)).DistinctBy(reward => reward.AchievedId)];
        await TellAsync(OfferWallRewardAPI.GetPendingAchievedIds(), [.. offered.Select(reward => reward.AchievedId)], cancellation);
        // In the meantime, another call may have given some of them.
        var known = OfferWallRewardAPI.GetAchievedIds();
        PendingRewards = offered.FindAll(reward => !known.Contains(reward.AchievedId));
        RewardEntries =
        [
            .. from reward in PendingRewards
               let item = new ItemAmount((ItemType)reward.ItemType, reward.ItemAmount, $"{reward.ItemId}")
               select new GiftItemDto(item, new(RewardRoute.OfferWallReward, reward.AchievedId), reward.Message, reward.ValidateId,
                   RewardKeyFactory.ForOfferWallReward(reward.AchievedId, item)),
        ];
    }

    static Task OnReceiveAsync(ReceiveOfferWallRewardsAction action, CancellationToken cancellation)
    {
        string[] ids = [.. action.Rewards.Select(reward => reward.AchievedId)];
        OfferWallRewardAPI.AddAchievedIds(ids);
        return TellAsync(ids, ids, cancellation);
    }

    static Task TellAsync(string[] pending, string[] offered, CancellationToken cancellation) => ExternalRewardReports.TellAsync(
        pending, offered, GameApi.Instance.ReceiveOfferWallReward, OfferWallRewardAPI.MarkTracked, OfferWallRewardAPI.MarkFailed,
        cancellation);
}
