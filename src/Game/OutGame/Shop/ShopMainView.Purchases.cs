/*
 * Connects the store's purchase events with popups, and sends the player's answers back as
 * actions. For gems, coins or an ad, a confirmation popup publishes a buy action, and PackBought,
 * ItemBought or BuyFailed brings the outcome. For real money, the popup only publishes a request;
 * the payment runs when FocusPack emits a pack's id. The confirmation popups and successful
 * purchases call Reload, so that the list shows current counts.
 */
using Ostra.OutGame.Purchases;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Shop;

/// <summary>This part: purchases, from the tap on a price to the thanks.</summary>
partial class ShopMainView
{
    const string Texts = "shop-main-view-";

    /// <summary>
    /// The pack last offered for real money. PurchasePackAsync gets only an id and takes the name
    /// and contents for its thanks from here.
    /// </summary>
    ShopPackCell? _packForMoney;

    /// <summary>
    /// Setup calls this once; a second call would double the subscriptions and with them each
    /// popup.
    /// </summary>
    void BindPurchases()
    {
        Store.PackConfirm.Subscribe(offer => ConfirmPack(offer.Pack, offer.OwnedCostAmount)).AddTo(this);
        Store.IapPackSelected.Subscribe(ConfirmPackForMoney).AddTo(this);
        Store.ItemConfirm.Subscribe(ConfirmItem).AddTo(this);
        Store.FocusPack.Subscribe(id => Node.Run(() => PurchasePackAsync(id))).AddTo(this);
        Store.PackBought.Subscribe(OnPackBought).AddTo(this);
        Store.ItemBought.Subscribe(result =>
        {
            Reload();
            AppServices.PopupProvider.Provide<ShopItemBuyCompletePopup>().Setup(result);
        }).AddTo(this);
        Store.BuyFailed.Subscribe(_ => Notices.Tell(LocalizedText.Get(Texts + "buy-fail-popup-title"),
            CommonTexts.GetText("shop_fail_buy_popup_desc"))).AddTo(this);
        Store.PackHistory.Subscribe(entries => AppServices.PopupProvider.Provide<ShopIapPackHistoryPopup>()
            .Setup(entries, CommonConstants.GetInt("shop_iap_pack_history_show_max_count"))).AddTo(this);
    }

    void ConfirmItem(ShopItemBuyConfirm offer)
    {
        var popup = AppServices.PopupProvider.Provide<ShopItemBuyConfirmPopup>();
        popup.Setup(offer);
        // BuyCount is read at the tap and not when the popup opens, so it is the count the player
        // ended up with.
        popup.YesButtonInput!.OnClickOnce.Subscribe(_ => Buy(new BuyShopItemAction(offer.Item, popup.BuyCount))).AddTo(popup);
        BindGemsAndClose(popup, popup.PurchaseDiaButtonInput);
    }

    void ConfirmPack(ShopPackCell pack, int owned)
    {
        var popup = AppServices.PopupProvider.Provide<ShopPackBuyConfirmPopup>();
        popup.Setup(pack, owned);
        // The yes button and a finished ad lead to the same purchase. Take(1) spans both, so one
        // popup cannot buy twice.
        popup.YesButtonInput!.OnClickOnce.Merge(popup.OnSuccessShowAd).Take(1).Subscribe(_ => Buy(new BuyShopPackAction(pack)))
            .AddTo(popup);
        BindGemsAndClose(popup, popup.PurchaseDiaButtonInput);
    }

    /// <summary>
    /// Shared by the popups for items and packs. The subscription to OnClose lives as long as this
    /// view, so destroying the popup does not dispose it; the one for the gem button ends with the
    /// popup.
    /// </summary>
    void BindGemsAndClose(BasePopup popup, IButtonInput gems)
    {
        gems.OnClickOnce.Subscribe(_ =>
        {
            EventBus.Instance.Publish(new OpenCurrencyPurchaseAction());
            popup.Hide();
        }).AddTo(popup);
        popup.OnClose.Subscribe(_ => Reload()).AddTo(this);
    }

    /// <summary>
    /// The action is published at once, and the loading screen gets the task that is already
    /// running.
    /// </summary>
    void Buy<TAction>(TAction action) => Node.Run(() => DelayedLoadingScreen.CoverAsync(EventBus.Instance.PublishAsync(action)));

    // For real money

    void ConfirmPackForMoney(ShopPackCell pack)
    {
        _packForMoney = pack;
        var popup = AppServices.PopupProvider.Provide<ShopIapPackBuyConfirmPopup>();
        popup.Setup(pack);
        // Yes does not start the payment itself: it publishes either a request for a second
        // confirmation or the pack's id.
        popup.YesButtonInput!.OnClickOnce.Subscribe(_ =>
        {
            // A training boost ends with the day, so the player is asked once more.
            if (pack.HasTrainingBoost) EventBus.Instance.Publish(new RequestTrainingBoostConfirmAction(pack, -1));
            else EventBus.Instance.Publish(new FocusShopPackAction(pack.ShopPackId));
        }).AddTo(popup);
        popup.OnClose.Subscribe(_ => Reload()).AddTo(this);
    }

    async Task PurchasePackAsync(int packId)
    {
        // The payment can outlast this view, so the node is checked after the wait; a destroyed
        // view must neither reload nor open a popup. A false result also ends here.
        if (!await RealMoneyPurchase.BuyPackAsync(packId, AnalyticsPackPurchaseType.Shop) || !Node.IsAlive()) return;
        Reload();
        // FocusPack can emit an id that was not confirmed here. If the remembered pack is 7 and 9
        // was bought, the list is reloaded but no contents are presented.
        if (_packForMoney is { } pack && pack.ShopPackId == packId) BoughtPackPresentation.Show(pack.Name, pack.Contents);
    }

    // Messages after a purchase

    void OnPackBought(ShopPackCell pack)
    {
        Reload();
        // ThankFor is evaluated as an argument, so its popup is set up and its sound has started
        // before ShowOutfit runs.
        BoughtPackPresentation.ShowOutfit(pack.Contents, ThankFor(pack));
    }

    /// <summary>
    /// Puts each content on its own line, with a name and an amount like "x1,200", and wraps the
    /// list in a text for ads or for a price.
    /// </summary>
    static CommonPopup ThankFor(ShopPackCell pack)
    {
        var lines = pack.Contents.Select(content =>
            $"{RewardLookup.GetName(content.Thumbnail.ItemType, content.Thumbnail.ItemId)} x{content.Amount:N0}\n");
        var list = string.Concat(lines);
        var popup = AppServices.PopupProvider.Provide<CommonPopup>();
        if (pack.IsAdReward)
        {
            var content = LocalizedText.Get(Texts + "buy-complete-popup-ad-reward-content-cost") + list
                + LocalizedText.Get(Texts + "buy-complete-popup-ad-reward-content-end");
            popup.Setup(LocalizedText.Get(Texts + "buy-complete-popup-ad-reward-title"), content, close: PopupTexts.Close);
        }
        else
        {
            // A currency without an entry gives null; its name and unit are then left empty, and
            // the message still appears.
            var word = ItemWords.Find(pack.CostKind, 0);
            var content = LocalizedText.Format(Texts + "buy-complete-popup-content", TextFormat.InSentence(word?.Name ?? ""),
                $"{pack.CostValue:N0}", word?.UnitName ?? "", list);
            popup.Setup(LocalizedText.Get(Texts + "buy-complete-popup-title"), content, close: PopupTexts.Close);
        }
        AudioMixerOperator.PlaySe(SoundCatalogue.Se.Billing);
        return popup;
    }
}
