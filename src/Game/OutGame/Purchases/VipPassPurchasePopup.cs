/*
 * Runs a popup with three pages, the platinum pass, the gold pass and the rewards, from one set of
 * pass data. Setup wires the buttons and toggles, subscribes to VipPassStore and picks the first
 * page; later page changes go through Show, which reads the pass that matches _shown. Nothing is
 * bought here: a tap on the purchase button only emits the pass id and sale flag through
 * OnPurchaseButtonClick. A registered purchase comes back from the store as a new set of passes,
 * which redraws the current page.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>The platinum and the gold pass with what they give, and the rewards that come with each purchase.</summary>
public sealed class VipPassPurchasePopup : ClosePopup
{
    readonly Subject<(int PassId, bool IsSale)> _onPurchase = new();

    CommonButton _guideLineButton = null!, _purchaseButton = null!;
    Toggle _platinumPassToggle = null!, _goldPassToggle = null!, _rewardToggle = null!;
    Image _benefitImage = null!;
    Text _benefitText = null!, _priceText = null!, _usualPriceText = null!, _lastDateLabelText = null!, _lastDateCountText = null!;
    Text _purchasedButtonText = null!, _balloonText = null!;
    Node _benefitGroup = null!, _purchasedButtonObject = null!, _saleBalloon = null!, _saleArea = null!, _goldPerks = null!;
    Node _platinumPerks = null!;
    GoldPassRewardListController _purchaseRewardListController = null!;
    GoldPassSetDTO _passes = new(null, null, null, null);
    VipPassType _shown;

    public IButtonInput GuideLineButtonInput => _guideLineButton;
    public Observable<(int PassId, bool IsSale)> OnPurchaseButtonClick => _onPurchase;

    /// <summary>The price of the pass that is shown.</summary>
    public string Price => _priceText.Value;

    /// <summary>
    /// Follows _shown, so that field must be set before this is read. Anything but Platinum gives
    /// the gold pass, which is why Show tests for Undefined itself.
    /// </summary>
    GoldPassDTO? Shown => _shown == VipPassType.Platinum ? _passes.PlatinumInApp : _passes.GoldInApp;

    public void Setup(VipPassType wanted, GoldPassSetDTO passes)
    {
        _passes = passes;
        // The pass is looked up at the time of the tap, so the handler follows page changes and
        // passes that were replaced after a purchase.
        _purchaseButton.WhenTapped(() =>
        {
            if (Shown is { } pass) _onPurchase.OnNext((pass.GoldPassId, pass.IsSale));
        });
        _purchasedButtonText.Value = LocalizedText.Get("gold-pass-purchased-button-text");
        Bind(_platinumPassToggle, VipPassType.Platinum, passes.PlatinumInApp is not null);
        Bind(_goldPassToggle, VipPassType.Gold, passes.GoldInApp is not null);
        Bind(_rewardToggle, VipPassType.Undefined, true);

        var store = VipPassStore.Instance;
        // _passes must be replaced before Show runs, as Show reads it to swap the purchase button
        // for the purchased label. The rewards are then requested again.
        store.PurchaseRegistered.Subscribe(bought =>
        {
            _passes = bought.Passes;
            Show(_shown);
            EventBus.Instance.Publish(new RequestGoldPassRewardListAction());
        }).AddTo(this);
        // Subscribed before the request below is published, so that an immediate answer still
        // reaches the list.
        store.RewardList.Subscribe(rows => _purchaseRewardListController.Setup(rows)).AddTo(this);
        EventBus.Instance.Publish(new RequestGoldPassRewardListAction());

        // If the wanted pass isn't on sale, show the other one.
        var first = wanted switch
        {
            VipPassType.Platinum when passes.PlatinumInApp is null => VipPassType.Gold,
            VipPassType.Gold when passes.GoldInApp is null => VipPassType.Platinum,
            _ => wanted,
        };
        var toggle = first switch
        {
            VipPassType.Platinum => _platinumPassToggle,
            VipPassType.Gold => _goldPassToggle,
            _ => _rewardToggle,
        };
        // Set silently so that Changed doesn't play the select sound and draw the page as well;
        // Show is called directly instead.
        toggle.SetSilently(true);
        Show(first);
        Setup(useDefaultButtonSE: true);
        PlaySe(SoundCatalogue.Se.Popshop);
    }

    /// <summary>
    /// Only a toggle that goes on is acted upon. The one that goes off in exchange is ignored, so a
    /// page change draws once.
    /// </summary>
    void Bind(Toggle toggle, VipPassType type, bool isOnSale)
    {
        toggle.Interactable = isOnSale;
        toggle.Changed.Where(isOn => isOn).Subscribe(_ =>
        {
            PlaySe(SoundCatalogue.Se.Select);
            Show(type);
        }).AddTo(this);
    }

    /// <param name="type">Undefined for the page with the rewards.</param>
    void Show(VipPassType type)
    {
        _shown = type;
        _purchaseRewardListController.Node.Active = type == VipPassType.Undefined;
        _benefitGroup.Active = type != VipPassType.Undefined;
        // On the rewards page, or when the set lacks this pass, the fields below keep their
        // earlier values.
        if (type == VipPassType.Undefined || Shown is not { } pass) return;
        var kind = type == VipPassType.Platinum ? "platinum" : "gold";
        var atOnce = pass.IsSale ? pass.SaleIapCoinAmount : pass.IapCoinAmount;
        _benefitImage.Sprite = ResourceLoader.LoadVipPassSprite($"vip_pass_reward_{pass.GoldPassId:D3}");
        _platinumPerks.Active = type == VipPassType.Platinum;
        _goldPerks.Active = type != VipPassType.Platinum;
        // The last number is the total over the whole pass: 1,000 coins at once and 50 a day for
        // 30 days give 1,000 + 30 * 50 = 2,500.
        _benefitText.Value = CommonTexts.Format(kind + "_pass_appeal_description",
            $"{atOnce:N0}", pass.DailyFreeCoin, pass.LimitDayCount, $"{atOnce + pass.LimitDayCount * pass.DailyFreeCoin:N0}");
        _balloonText.Value = LocalizedText.Get($"label-vip-pass-purchase-popup-{kind}-pass-balloon");
        _priceText.Value = PriceOf(pass.IsSale ? pass.SaleIapId : pass.IapId);
        // This is the price without the sale. Outside a sale it equals the price above, and the
        // sale area is hidden.
        _usualPriceText.Value = PriceOf(pass.IapId);
        _saleBalloon.Active = _saleArea.Active = pass.IsSale;
        _lastDateLabelText.Value = LocalizedText.Get(kind + "-pass-purchase-limit-day-label-text");
        _lastDateCountText.Value = pass.RemainingText;
        _purchasedButtonObject.Active = pass.IsActive;
        _purchaseButton.Node.Active = !pass.IsActive;
    }

    static string PriceOf(int iapId) => ShopStore.Instance.GetPriceLabel(iapId, IapProductAPI.GetPrice(iapId));
}
