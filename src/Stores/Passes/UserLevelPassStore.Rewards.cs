namespace Ostra.Stores;

partial class UserLevelPassStore
{
    Task OnReceiveAsync(ReceiveUserLevelPassRewardAction action, CancellationToken cancellation) =>
        ReceiveAsync(action.UserLevelPassId, reward => reward.UserLevelPassRewardId == action.RewardId);

    Task OnReceiveAllAsync(ReceiveAllUserLevelPassRewardsAction action, CancellationToken cancellation) =>
        ReceiveAsync(_displayedId, _ => true);

    async Task ReceiveAsync(int passId, Func<UserLevelPassRewardEntity, bool> isWanted)
    {
        if (IsMaintenance || UserLevelPassMasterAPI.GetPass(passId) is not { } pass)
        {
            Unavailable.Publish();
            return;
        }
        if (!TimeUtility.IsWithinPeriod(pass.StartDate, pass.EndDate)) return;
        try
        {
            var rewards = UserLevelPassMasterAPI.GetRewardsOfPass(passId)
                .Where(reward => isWanted(reward) && StateOf(reward) == PassRewardState.Receivable);
            await PassRewards.GiveAsync([.. rewards.Select(ToPassReward)], UserLevelPassAPI.ReceiveRewards, Received.Publish);
        }
        catch (Exception failure) when (failure is not GiftBoxFallbackException)
        {
            Log.Exception(failure);
            ReceiveFailed.Publish();
        }
        finally
        {
            _isPreviewing = _displayedId != Current.UserLevelPassId;
            Publish();
        }
    }

    static PassReward ToPassReward(UserLevelPassRewardEntity reward) =>
        new(reward.UserLevelPassRewardId, reward.Type, reward.ItemId, reward.Amount, reward.ValidateId,
            new(RewardRoute.UserLevelPassReward, reward.UserLevelPassRewardId),
            item => RewardKeyFactory.ForUserLevelPassReward(reward.UserLevelPassRewardId, item));

    void OnShowBuyConfirm(ShowUserLevelPassBuyConfirmAction action)
    {
        if (UserLevelPassMasterAPI.GetPass(Current.UserLevelPassId) is { } pass)
            BuyConfirm.Publish((IapProductAPI.GetPrice(pass.IapId), pass.Name));
    }

    static void OnUnlockPremium(UnlockUserLevelPassPremiumAction action) => UserLevelPassAPI.SetPremium(action.UserLevelPassId);

    async Task OnBuyAsync(BuyUserLevelPassPremiumAction action, CancellationToken cancellation)
    {
        var passId = Current.UserLevelPassId;
        if (IsMaintenance || UserLevelPassMasterAPI.GetPass(passId) is not { } pass) Unavailable.Publish();
        else if (!IsPremium(passId))
        {
            var status = await RealMoneyPurchase.RunWithoutPopupAsync(() => ShopStore.Instance.PurchaseAsync(pass.IapId));
            if (RealMoneyPurchase.IsFailure(status)) BuyFailed.Publish();
        }
        Publish();
    }
}
