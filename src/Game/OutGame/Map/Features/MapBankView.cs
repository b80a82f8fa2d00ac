using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>The button of the gem jar, with the time that is left, and a badge when the jar is full.</summary>
public sealed class MapBankView : SimpleViewBase
{
    /// <summary>One animation for each rank.</summary>
    List<ClipPlayer> _bankAnimations = [];
    Noti? _bankBadge;
    Node _limitText = null!, _fullText = null!;
    Text _limitTime = null!, _limitUnit = null!;
    CommonButton _bankButton = null!;

    public override void Setup()
    {
        var bank = BankStore.Instance;
        bank.BankChanged.Prepend(bank.View).Subscribe(view =>
        {
            Node.Active = view is { IsMaintenance: false };
            if (Node.Active) UpdateBankDisplay(view!, playAnimation: true);
        }).AddTo(this);
        bank.ViewRefreshed.Subscribe(OpenBank).AddTo(this);
        bank.ShowBankRequested.Subscribe(view => Node.Run(() => PurchaseBankAsync(view))).AddTo(this);
        bank.CoinGain.Subscribe(gain =>
        {
            PurchaseDiaCompletePopup.Open(gain.Coins, gain.Value);
            _bankBadge?.SetNoti(false);
        }).AddTo(this);
        this.RefreshRegularly(() =>
        {
            if (Node.Active && bank.View is { } view) ShowTime(view);
        });
        _bankButton.WhenTapped(() => EventBus.Instance.Publish(new RefreshBankViewAction()));
    }

    void UpdateBankDisplay(BankView view, bool playAnimation)
    {
        for (var i = 0; i < _bankAnimations.Count; i++) _bankAnimations[i].Node.Active = i == view.BankRankId - 1;
        if (playAnimation) _bankAnimations.ElementAtOrDefault(view.BankRankId - 1)?.Play(view.IsPurchasable ? "Max" : "Default_01");
        _bankBadge?.SetNoti(view.IsPurchasable);
        ShowTime(view);
    }

    void ShowTime(BankView view)
    {
        var left = TimeUtility.SecondsUntil(view.EndDate);
        _limitText.Active = !view.IsPurchasable && !TimeUtility.IsFarOff(left);
        _fullText.Active = view.IsPurchasable;
        _limitText.Parent!.Active = _limitText.Active || _fullText.Active;
        (_limitTime.Value, _limitUnit.Value) = TimeUtility.RemainingTimePartsOrEnd(left);
    }

    static void OpenBank(BankView? view)
    {
        if (view is null) return;
        if (view.IsMaintenance) Notices.Tell(PopupTexts.Confirm, CommonTexts.GetText("bank_maintenance_desc"));
        else if (IsOpen(view)) Bind(AppServices.PopupProvider.Provide<BankPopup>(), view);
    }

    /// <summary>Whether the gem jar is still offered. If not, tells the player.</summary>
    static bool IsOpen(BankView view)
    {
        if (TimeUtility.IsWithinPeriod(view.Bank.StartDate, view.Bank.EndDate)) return true;
        Notices.Tell(LocalizedText.Get("bank-out-of-term-popup-title"), CommonTexts.GetText("out_of_term_event_pass_popup_desc"));
        return false;
    }

    public static void Bind(BankPopup popup, BankView view)
    {
        popup.Setup(view);
        popup.GuideLineButtonInput.WhenTapped(() => RealMoneyPurchase.ShowGuidelines());
        popup.PurchaseButtonInput.OnClickDefendChattering.Where(_ => view.IsPurchasable)
            .Subscribe(_ => EventBus.Instance.Publish(new ShowBankAction(view))).AddTo(popup);
    }

    static async Task PurchaseBankAsync(BankView view)
    {
        if (!IsOpen(view)) return;
        var before = CurrencyWalletStore.Instance.TotalCoin.CurrentValue;
        if (await RealMoneyPurchase.RunAsync(ShopStore.Instance.PurchaseBankRankAsync))
            EventBus.Instance.Publish(new BankPurchasedAction(view.BankId, view.BankRankId, before));
    }
}
