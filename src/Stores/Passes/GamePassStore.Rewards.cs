using Shared.Utility;

namespace Ostra.Stores;

partial class GamePassStore
{
    readonly OneAtATime _receipts = new();

    public Signal<IReadOnlyList<RewardItemDto>> RewardsReceived { get; } = new();
    public Signal<Unit> ReceiveFailed { get; } = new();
    public Signal<(int Price, string PassName)> BuyConfirmRequested { get; } = new();

    bool IsMaintenance => CurrentPassMaster is not { IsMaintenance: false } || CurrentDetailMaster is not { IsMaintenance: false };

    Task OnReceiveRewardAsync(ReceiveGamePassRewardAction action, CancellationToken cancellation) =>
        ReceiveAsync(slot => slot.GamePassRewardId == action.GamePassRewardId);
    Task OnReceiveAllRewardsAsync(ReceiveAllGamePassRewardsAction action, CancellationToken cancellation) => ReceiveAsync(_ => true);

    /// <summary>Gives the player those of the wanted rewards that they can receive now.</summary>
    Task ReceiveAsync(Func<GamePassRewardDto, bool> isWanted) => _receipts.RunAsync(async () =>
    {
        if (_reached is null || CurrentPage.CurrentValue is not { } page) return;
        if (IsMaintenance)
        {
            Fail(GamePassErrorKind.Maintenance);
            return;
        }
        var division = _reached.ReferenceDivisionIndex;
        try
        {
            var slots = page.Rows.Select(row => row.FreeReward).Concat(page.Rows.Select(row => row.PremiumReward));
            var wanted = slots.Where(slot => slot.State == PassRewardState.Receivable && isWanted(slot))
                .Select(slot => slot.GamePassRewardId).ToList();
            var rewards = GamePassMasterAPI.GetDetailRewards(_displayedId, division).Where(reward => wanted.Contains(reward.GamePassRewardId));
            await PassRewards.GiveAsync([.. rewards.Select(ToPassReward)], ids => GamePassAPI.ReceiveRewards(division, ids),
                RewardsReceived.Publish);
        }
        catch (Exception failure) when (failure is not GiftBoxFallbackException)
        {
            Log.Exception(failure);
            ReceiveFailed.Publish();
        }
        finally
        {
            PublishPage();
        }
    });

    static PassReward ToPassReward(GamePassRewardEntity reward) =>
        new(reward.GamePassRewardId, reward.Type, reward.ItemId, reward.Amount, reward.ValidateId,
            new(RewardRoute.CharaTrainingPassReward, [reward.GamePassDetailId, reward.GamePassRewardId]),
            item => RewardKeyFactory.ForGamePassReward(RewardSource.CharaTrainingPassReward, reward.GamePassDetailId,
                reward.GamePassRewardId, item));

    void OnRequestPurchase(RequestGamePassPurchaseAction action)
    {
        if (IsMaintenance) Fail(GamePassErrorKind.Maintenance);
        else BuyConfirmRequested.Publish((IapProductAPI.GetPrice(CurrentDetailMaster!.IapId), CurrentDetailMaster.Name));
    }

    async Task OnBuyAsync(BuyGamePassAction action, CancellationToken cancellation)
    {
        if (IsMaintenance || CurrentDetailMaster is not { } detail)
        {
            Fail(GamePassErrorKind.Maintenance);
            return;
        }
        if (GamePassMasterAPI.FindOpenGamePass(detail.GamePassId) is null)
        {
            Fail(GamePassErrorKind.Unknown);
            return;
        }
        if (IsPremium(detail.GamePassDetailId)) return;
        await RealMoneyPurchase.RunAsync(() => ShopStore.Instance.PurchaseAsync(detail.IapId));
        ReloadPassStatus();
        PublishPage();
    }
}
