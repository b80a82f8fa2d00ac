using System.Globalization;

namespace Ostra.Stores;

/// <summary>
/// This part: the rewards of passes. They are put into the gift box and marked as given in one transaction, so that none is lost or given twice.
/// </summary>
partial class VipPassStore
{
    Task OnReceiveDailyAsync(ReceiveVipPassDailyLoginBonusAction action, CancellationToken cancellation)
    {
        foreach (var pass in GoldPassAPI.GetEndingAfter(TimeUtility.NowSeconds).Where(pass => !pass.IsReceivedAllLoginBonus))
        {
            if (GoldPassMasterAPI.FindGoldPass(pass.GoldPassId) is not { } master) continue;
            var isDue = TimeUtility.HasDayCome(TimeUtility.Parse(pass.NextLoginValidateAt));
            if (isDue && pass.LoginCount < master.LimitDayCount)
                Give(() => BuildDailyLoginBonusEntries(master, pass), () => GoldPassAPI.RecordLogin(pass.GoldPassId));
        }
        return Task.CompletedTask;
    }

    Task OnReceivePurchaseRewardsAsync(ReceiveVipPassPurchaseRewardsAction action, CancellationToken cancellation)
    {
        foreach (var waiting in GoldPassAPI.GetUnreceivedRewards())
        {
            // The master data may no longer contain the reward.
            if (GoldPassMasterAPI.FindGoldPassReward(waiting.GoldPassRewardId) is not { } reward) continue;
            var item = new ItemAmount((ItemType)reward.Type, reward.Amount, reward.ItemId.ToString(CultureInfo.InvariantCulture));
            Give(() => [new(item, new(RewardRoute.GoldPassReward, reward.GoldPassRewardId),
                CommonTexts.Format("gift_box_gold_pass_desc_purchase_reward", waiting.PurchaseCount), reward.ValidateId,
                RewardKeyFactory.ForGoldPassReward(reward.GoldPassRewardId, waiting.PurchaseCount, item))],
                () => GoldPassAPI.ReceiveReward(waiting.PurchaseCount, waiting.GoldPassRewardId));
        }
        return Task.CompletedTask;
    }

    Task OnReceiveMissedAsync(ReceiveVipPassMissedLoginBonusAction action, CancellationToken cancellation)
    {
        foreach (var pass in GoldPassAPI.GetLoginBonusPending())
        {
            if (GoldPassMasterAPI.FindGoldPass(pass.GoldPassId) is not { } master
                || BuildPassDto(master, pass) is not { IsActive: false } state) continue;
            var missed = Math.Max(0, state.LimitDayCount - state.LoginCount);
            var text = $"gift_box_{Place(master)}_pass_desc_unreceived_dia";
            Give(
                () => Bonus(master, missed, gemText: text, clockText: text, day: 0,
                    item => RewardKeyFactory.ForGoldPassLoginBonusAfterTerm(pass.GoldPassId, pass.PurchaseCount, item)),
                () => GoldPassAPI.SetAllLoginBonusReceived(pass.GoldPassId, pass.PurchaseCount));
        }
        return Task.CompletedTask;
    }

    void Give(Func<IReadOnlyList<GiftItemDto>> gifts, Action note)
    {
        try
        {
            RecordStore.Instance.InTransaction(() =>
            {
                RewardReceiveActions.ReceiveRewards(gifts());
                note();
            });
        }
        catch (Exception failure)
        {
            // Continue with the other rewards. This one is given next time.
            Log.Exception(failure);
            ReceiveFailed.Publish();
        }
    }

    public static List<GiftItemDto> BuildDailyLoginBonusEntries(GoldPassBaseEntity master, PlayerGoldPassRecord pass) =>
        Bonus(master, 1, $"gift_box_{Place(master)}_pass_desc_daily_dia", $"gift_box_{Place(master)}_pass_desc_daily_skip_clock", pass.LoginCount + 1,
            item => RewardKeyFactory.ForGoldPassLoginBonus(pass.GoldPassId, pass.PurchaseCount, pass.LoginCount, item));

    /// <summary>Returns the part of a text's key that names the pass. Passes from the web shop have texts of their own.</summary>
    static string Place(GoldPassBaseEntity master) =>
        (master.IapId == 0 ? "oap_" : "") + ((VipPassType)master.VipPassType == VipPassType.Gold ? "gold" : "platinum");

    static List<GiftItemDto> Bonus(GoldPassBaseEntity master, int days, string gemText, string clockText, int day,
        Func<ItemAmount, RewardKey> key)
    {
        var benefit = GoldPassMasterAPI.FindVipPass((VipPassType)master.VipPassType);
        var route = new RewardRouteKey(RewardRoute.GoldPassLoginBonus, master.GoldPassId);
        var gems = new ItemAmount(ItemType.FreeCoin, days * (benefit?.LoginBonusEachDayFreeCoin ?? 0), "0");
        var clocks = new ItemAmount(ItemType.SkipTicket, days * (benefit?.LoginBonusEachDaySkipClock ?? 0), "0");
        List<GiftItemDto> gifts = [];
        if (gems.Amount > 0) gifts.Add(new(gems, route, CommonTexts.Format(gemText, day), 0, key(gems)));
        if (clocks.Amount > 0) gifts.Add(new(clocks, route, CommonTexts.Format(clockText, day)));
        return gifts;
    }
}
