/*
 * Draws the collecting event from the model that CollectingStore publishes, and turns taps into
 * popups and bus actions. Setup makes the subscriptions and binds the buttons; from then on a
 * model goes through Refresh, which keeps it in _shown for the tap handlers and fills in texts,
 * gauge and pictures. A null model sends the player to the map. Buying a pass leads from
 * OfferPasses through Confirm to RealMoneyPurchase, while the messages about its outcome hang on
 * the store's streams in Setup.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Collecting;

/// <summary>What the player has found so far and today, what it is good for, and how to find more.</summary>
public sealed class CollectingUIView : SimpleViewBase
{
    Text _startDateText = null!, _endDateText = null!, _collectingItemPossessionText = null!, _collectingTotalItemCountText = null!;
    Text _collectingItemDailyCountText = null!;
    Text _collectingVipBalloonText = null!, _collectingButtonText = null!;
    Image _logoImage = null!, _backgroundImage = null!, _collectingDescImage = null!, _collectingIconImage = null!;
    Image _collectingGaugeIconImage = null!, _exchangeImage = null!;
    Node _termObject = null!, _collectingItemDailyLimitPlatinumTextObj = null!, _collectingVipBalloon = null!, _exchangeNotiObject = null!;
    Node _effectParent = null!;
    /// <summary>One for each pass that the player can have: none, gold, platinum.</summary>
    List<Image> _collectingItemCountFillImageList = [];
    /// <inheritdoc cref="_collectingItemCountFillImageList"/>
    List<Node> _vipTypeImageObjectList = [];
    CommonButton _collectingButton = null!, _exchangeButton = null!, _vipButton = null!, _backButton = null!, _tutorialButton = null!;
    [States("Show", "Hide")]
    ClipPlayer _backButtonAnimation = null!;
    /// <summary>
    /// The model last given to Refresh, null until the first one arrives. Tap handlers use it
    /// without a null check, which holds because Bind lets only the back button answer while it is
    /// null.
    /// </summary>
    CollectingViewModel? _shown;

    static CollectingStore Store => CollectingStore.Instance;

    public override void Setup()
    {
        Store.CollectingUpdated.Subscribe(Refresh).AddTo(this);
        Store.VipPassPurchased.Subscribe(pass =>
        {
            // Any status other than Gold takes the platinum text, so a further kind of pass needs
            // its own case here.
            var kind = pass.Status == CollectingVipStatus.Gold ? "gold" : "platinum";
            Tell("collecting-vip-pass-buy-complete-popup-title",
                LocalizedText.Format("collecting-vip-pass-buy-complete-popup-desc-" + kind, pass.EventName));
        }).AddTo(this);
        Store.EventEndedOnPurchase.Subscribe(_ => TellItIsOver("collecting-vip-pass-buy-fail")).AddTo(this);
        Store.EventEndedOnSpend.Subscribe(_ => TellItIsOver("collecting-exchange-fail")).AddTo(this);
        Store.AdRewardGranted.Subscribe(found => AppServices.PopupProvider.Provide<CollectingAcquisitionPopup>().Setup(found)).AddTo(this);
        // None is dropped, so the back button stays hidden until a real Show or Hide comes; its
        // node has to be active before the clip plays.
        Store.HudVisibilityChanged.Where(visibility => visibility != CollectingHudVisibility.None).Subscribe(visibility =>
        {
            _backButton.Node.Active = true;
            _backButtonAnimation.Play(visibility == CollectingHudVisibility.Show ? "Show" : "Hide");
        }).AddTo(this);
        ExchangeStore.Instance.HasExchangeableItem.Subscribe(isEnough => _exchangeNotiObject.Active = isEnough).AddTo(this);

        _backButton.Node.Active = false;
        Bind(_backButton, () => SceneNavigator.GoBack());
        Bind(_collectingButton, () => AppServices.PopupProvider.Provide<CollectingPopup>().Setup(_shown!));
        Bind(_exchangeButton, () => EventBus.Instance.Publish(new OpenExchangeAction(_shown!.ExchangeId)));
        Bind(_vipButton, OfferPasses);
        Bind(_tutorialButton, () => EventBus.Instance.Publish(new ShowHelpPagesAction(TutorialType.CollectingTutorial)));

        // The condition is a lambda, so it reads _shown at the time of the tap and not at Setup,
        // when there may be no model yet.
        void Bind(CommonButton button, Action tapped) =>
            button.WhenTapped(tapped, canAnswer: () => _shown is not null || button == _backButton);
    }

    static CommonPopup Tell(string title, string text) =>
        Notices.TellWithClose(LocalizedText.Get(title), text, LocalizedText.Get("collecting-vip-pass-buy-complete-popup-button"));

    /// <summary>
    /// Builds both keys from one prefix: "collecting-exchange-fail" gives
    /// "collecting-exchange-fail-popup-title" and "collecting-exchange-fail-over-time-popup-desc".
    /// Tell looks up the title itself but expects finished text, hence the lookup here for the
    /// second only.
    /// </summary>
    static void TellItIsOver(string texts) =>
        Tell(texts + "-popup-title", LocalizedText.Get(texts + "-over-time-popup-desc")).OnClose.Subscribe(_ => GoToMap());
    static void GoToMap() => SceneNavigator.OpenDeepLink(SceneNames.OutGameMap);

    void Refresh(CollectingViewModel? collecting)
    {
        // Set before the null check, so that the buttons stop answering while the player is being
        // sent to the map.
        _shown = collecting;
        if (collecting is null)
        {
            GoToMap();
            return;
        }
        var isUnlimited = collecting.VipStatus == CollectingVipStatus.Platinum;
        // Used below as an index into both image lists, whose order must therefore match the
        // numbers of CollectingVipStatus.
        var status = (int)collecting.VipStatus;
        // Both counts come from the store and not from the model, so a change in them alone does
        // not redraw the screen; that takes a new CollectingUpdated.
        var held = Store.HeldItemCount.CurrentValue;
        var today = Store.TodayCollectedCount.CurrentValue;
        EventBus.Instance.Publish(new CheckExchangeableAction(collecting.ExchangeId, held));
        ShowEvent(collecting.Event);
        _collectingItemPossessionText.Value = LocalizedText.Format("collecting-item-possession",
            TextFormat.InSentence(collecting.ItemName));
        _collectingTotalItemCountText.Value = $"{held:N0}";
        _collectingButtonText.Value = LocalizedText.Format("collecting-button-text", TextFormat.InSentence(collecting.ItemName));

        _collectingItemDailyCountText.Value = isUnlimited ? LocalizedText.Format("collecting-item-daily-get-count-text-platinum", today)
            : LocalizedText.Format("collecting-item-daily-get-count-text", today, Store.DailyLimit);
        _collectingItemDailyLimitPlatinumTextObj.Active = isUnlimited;
        // With 30 found and a limit of 40 the gauge is at 0.75; 50 found stops at 1. The cast
        // avoids integer division, and a limit of 0 divides by 1 instead. Platinum has no limit
        // and shows a full gauge.
        var partOfLimit = isUnlimited ? 1 : Math.Min(1, (float)today / Math.Max(1, Store.DailyLimit));
        foreach (var (i, fill) in _collectingItemCountFillImageList.Index())
        {
            fill.Node.Active = i == status;
            fill.Fill = partOfLimit;
        }
        foreach (var (i, sign) in _vipTypeImageObjectList.Index()) sign.Active = i == status;
        _collectingButton.SetInteractable(Store.CanCollectToday);

        _vipButton.Node.Active = collecting.Offer is not null;
        // Platinum is the highest pass, so its holders get no balloon even when there is an offer;
        // the others see it only if there is something to buy.
        _collectingVipBalloon.Active = !isUnlimited && collecting.Offer is not null;
        _collectingVipBalloonText.Value = LocalizedText.Get(collecting.VipStatus == CollectingVipStatus.None
            ? "collecting-vip-appeal-balloon-text" : "collecting-platinum-vip-appeal-balloon-text");
    }

    void ShowEvent(Data.CollectingBaseEntity current)
    {
        _startDateText.Value = TimeUtility.FormatDateTime(current.StartDate);
        _endDateText.Value = TimeUtility.FormatDateTime(current.EndDate, withZone: true);
        _termObject.Active = !TimeUtility.IsFarOff(TimeUtility.SecondsUntil(current.EndDate));
        // The number is padded to three digits: resource 7 gives "img_collecting_logo_007".
        Sprite? Picture(string name) => ResourceLoader.LoadCollectingSprite(name + "_{0:D3}", current.ResourceId);
        _logoImage.Sprite = Picture("img_collecting_logo");
        _backgroundImage.Sprite = Picture("img_collecting_bg");
        _collectingDescImage.Sprite = Picture("bnr_info_collecting");
        _exchangeImage.Sprite = Picture("img_collecting_exchange");
        _collectingIconImage.Sprite = _collectingGaugeIconImage.Sprite = ResourceLoader.LoadCollectingItemSprite(current.ResourceId);
        var effect = current.BgEffectPath;
        // ShowEvent runs on every refresh, so an effect is created only while the parent is empty;
        // otherwise copies would pile up.
        if (_effectParent.Children.Count == 0 && effect is not ("" or AppConstants.UnsetText))
            ResourceLoader.LoadSpecialPageTemplate(effect)?.Create(_effectParent);
    }

    // Passes

    void OfferPasses()
    {
        if (_shown?.Offer is not { } offer) return;
        var popup = AppServices.PopupProvider.Provide<CollectingVipPurchasePopup>();
        popup.BuyGoldVipPassButtonInput.OnClickOnce.Subscribe(_ => Choose(CollectingVipStatus.Gold, offer.GoldPrice)).AddTo(popup);
        popup.BuyPlatinumVipPassButtonInput.OnClickOnce.Subscribe(_ => Choose(CollectingVipStatus.Platinum, offer.PlatinumPrice))
            .AddTo(popup);
        popup.Setup(offer);

        void Choose(CollectingVipStatus status, int price)
        {
            // The next popup waits until this one has closed. The subscription comes before Hide
            // so that the closing cannot be missed.
            popup.OnClose.Subscribe(_ => Confirm(offer, status, price));
            popup.Hide();
        }
    }

    void Confirm(CollectingVipOffer offer, CollectingVipStatus status, int price)
    {
        var popup = AppServices.PopupProvider.Provide<CollectingVipConfirmPopup>();
        popup.Setup(price, offer.EndText, status);
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => Node.Run(() => RealMoneyPurchase.RunAsync(Purchase))).AddTo(popup);
        // Players who change their mind may still want the other pass.
        popup.CloseButtonInput.OnClickOnce.Subscribe(_ => popup.OnClose.Subscribe(_ => OfferPasses())).AddTo(popup);

        Task<PurchaseStatus> Purchase() => ShopStore.Instance.PurchaseCollectingPassAsync(offer.CollectingId, status);
    }
}
