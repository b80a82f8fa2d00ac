using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>The button that leads to the gold and the platinum pass, with the time that is left for the player's own one.</summary>
public sealed class MapGoldPassView : Component
{
    Noti? _goldPassBadge;
    Node? _goldPassTermBalloon;
    Text _goldPassTermText = null!;
    CommonButton _goldPassButton = null!;
    /// <summary>The page that opens first while both passes are sold. Some places advertise one of them.</summary>
    VipPassType _firstPage = VipPassType.Platinum;
    GoldPassSetDTO? _passes;

    /// <param name="onTap">Called instead of opening the sale. Another view tells the player about purchases then.</param>
    public void Setup(Action? onTap = null)
    {
        var store = VipPassStore.Instance;
        store.PassSet.Subscribe(RefreshPass).AddTo(this);
        if (onTap is not null)
        {
            store.PurchaseRegistered.Subscribe(bought => RefreshPass(bought.Passes)).AddTo(this);
            _goldPassButton.WhenTapped(onTap);
            return;
        }
        store.PurchaseRegistered.Subscribe(bought =>
        {
            if (!bought.Silent)
            {
                Node.Run(SyncPassRewardsAsync);
                Notices.Tell(CommonTexts.GetText("gold_pass_buy_success_popup_title"),
                    CommonTexts.GetText("gold_pass_buy_success_popup_desc"));
            }
            RefreshPass(bought.Passes);
        }).AddTo(this);
        store.ShopPurchaseRegistered.Subscribe(passes =>
        {
            Node.Run(SyncPassRewardsAsync);
            RefreshPass(passes);
        }).AddTo(this);
        store.PurchaseRequested.Subscribe(request => Open(request.PassType, request.Passes)).AddTo(this);
        store.PurchaseRegisterFailed.Merge(store.ShopPurchaseRegisterFailed).Subscribe(_ => TellFailure("gold_pass_buy_fail_popup_desc"))
            .AddTo(this);
        store.ReceiveFailed.Subscribe(_ => TellFailure("receive_gold_pass_reward_fail_popup_desc")).AddTo(this);
        _goldPassButton.WhenTapped(DecidePassTap);
    }

    void RefreshPass(GoldPassSetDTO passes)
    {
        _passes = passes;
        _goldPassButton.Node.Active = passes is not { GoldInApp: null, PlatinumInApp: null };
        var held = new[] { passes.PlatinumInApp, passes.GoldInApp }.FirstOrDefault(pass => pass is { IsActive: true });
        // The badge stays on for players who only have the gold pass, as they may want the better one.
        _goldPassBadge?.SetNoti((passes.PlatinumInApp ?? passes.GoldInApp) is not { IsActive: true });
        if (_goldPassTermBalloon is null) return;
        _goldPassTermBalloon.Active = held is not null;
        if (held is not null) _goldPassTermText.Value = LocalizedText.Format("gold-pass-last-date", held.RemainingText);
    }

    void DecidePassTap()
    {
        var first = _firstPage == VipPassType.Gold ? _passes?.GoldInApp : _passes?.PlatinumInApp;
        var passes = new[] { _passes?.PlatinumInApp, _passes?.GoldInApp }.OfType<GoldPassDTO>();
        var onSale = passes.Where(pass => TimeUtility.IsWithinPeriod(pass.StartDate, pass.EndDate));
        GoldPassDTO[] sold = [.. onSale.OrderBy(pass => pass != first)];
        if (sold.Length == 0) TellFailure("gold_pass_buy_fail_popup_desc");
        else if (sold.Any(pass => pass.IsMaintenance)) Notices.Tell(PopupTexts.Confirm, CommonTexts.GetText("gold_pass_maintenance_desc"));
        else Open(sold[0] == _passes!.PlatinumInApp ? VipPassType.Platinum : VipPassType.Gold, _passes);
    }

    static void Open(VipPassType type, GoldPassSetDTO passes)
    {
        if (passes is { GoldInApp: null, PlatinumInApp: null }) return;
        var popup = AppServices.PopupProvider.Provide<VipPassPurchasePopup>();
        popup.Setup(type, passes);
        popup.GuideLineButtonInput.WhenTapped(() => RealMoneyPurchase.ShowGuidelines());
        // The store activates the pass as soon as it is paid.
        popup.OnPurchaseButtonClick.Subscribe(choice => Ask(popup.Price, () => Buy(choice.PassId, choice.IsSale))).AddTo(popup);

        void Buy(int passId, bool isSale) =>
            popup.Node.Run(() => RealMoneyPurchase.RunAsync(() => ShopStore.Instance.PurchaseVipPassAsync(passId, isSale)));
    }

    static void Ask(string price, Action buy)
    {
        var question = AppServices.PopupProvider.Provide<CommonPopup>();
        question.TakesEnter = false;
        question.Setup(PopupTexts.Confirm, LocalizedText.Format("gold-pass-buy-question", price), price, PopupTexts.Close);
        question.AfterYes(buy);
    }

    static void TellFailure(string message) =>
        Notices.Tell(LocalizedText.Get("gold-pass-out-of-term-popup-title"), CommonTexts.GetText(message));

    static async Task SyncPassRewardsAsync()
    {
        await EventBus.Instance.PublishAsync(new ReceiveVipPassPurchaseRewardsAction());
        await EventBus.Instance.PublishAsync(new ReceiveVipPassDailyLoginBonusAction());
    }
}
