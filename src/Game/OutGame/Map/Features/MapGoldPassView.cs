using System.Globalization;
using Ostra.Stores;
using Ostra.UI;

namespace Ostra.OutGame.Map;

/// <summary>Leads to the gold and the platinum pass, and tells how long the player's own one still runs.</summary>
public sealed class MapGoldPassView : Component
{
    Noti? _goldPassBadge;
    Node? _goldPassTermBalloon;
    Text _goldPassTermText = null!;
    CommonButton _goldPassButton = null!;
    GoldPassSetDTO? _passes;

    public void Setup()
    {
        var store = VipPassStore.Instance;
        store.PassSet.Subscribe(RefreshPass).AddTo(this);
        store.PurchaseRegistered.Subscribe(bought =>
        {
            if (!bought.Silent)
            {
                Node.Run(SyncPassRewardsAsync);
                Notices.Tell(CommonTexts.GetText("gold_pass_buy_success_popup_title"), CommonTexts.GetText("gold_pass_buy_success_popup_desc"));
            }
            RefreshPass(bought.Passes);
        }).AddTo(this);
        store.ShopPurchaseRegistered.Subscribe(passes =>
        {
            Node.Run(SyncPassRewardsAsync);
            RefreshPass(passes);
        }).AddTo(this);
        store.PurchaseRegisterFailed.Merge(store.ShopPurchaseRegisterFailed).Subscribe(_ => TellFailure("gold_pass_buy_fail_popup_desc")).AddTo(this);
        store.ReceiveFailed.Subscribe(_ => TellFailure("receive_gold_pass_reward_fail_popup_desc")).AddTo(this);
        _goldPassButton.OnClickDefendChattering.Subscribe(_ => DecidePassTap()).AddTo(this);
    }

    public void SetInteractable(bool isInteractable) => _goldPassButton.SetInteractable(isInteractable);

    void RefreshPass(GoldPassSetDTO passes)
    {
        _passes = passes;
        _goldPassButton.Node.Active = passes is not { GoldInApp: null, PlatinumInApp: null };
        var held = passes.PlatinumInApp is { IsActive: true } ? passes.PlatinumInApp : passes.GoldInApp is { IsActive: true } ? passes.GoldInApp : null;
        _goldPassBadge?.SetNoti(held is null);
        if (_goldPassTermBalloon is null) return;
        _goldPassTermBalloon.Active = held is not null;
        if (held is not null) _goldPassTermText.Value = string.Format(CultureInfo.CurrentCulture, LocalizedText.Get("gold-pass-last-date"), held.RemainingText);
    }

    void DecidePassTap()
    {
        GoldPassDTO[] sold = [.. new[] { _passes?.PlatinumInApp, _passes?.GoldInApp }.OfType<GoldPassDTO>().Where(pass => TimeUtility.IsWithinPeriod(pass.StartDate, pass.EndDate))];
        if (sold.Length == 0) TellFailure("gold_pass_buy_fail_popup_desc");
        else if (sold.Any(pass => pass.IsMaintenance)) Notices.Tell(PopupTexts.Confirm, CommonTexts.GetText("gold_pass_maintenance_desc"));
        else Doors.TellClosed();
    }

    static void TellFailure(string message) => Notices.Tell(LocalizedText.Get("gold-pass-out-of-term-popup-title"), CommonTexts.GetText(message));

    static async Task SyncPassRewardsAsync()
    {
        await EventBus.Instance.PublishAsync(new ReceiveVipPassPurchaseRewardsAction());
        await EventBus.Instance.PublishAsync(new ReceiveVipPassDailyLoginBonusAction());
    }
}
