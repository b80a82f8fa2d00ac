/*
 * Shows the event pass from the state in its store and sends what the player does back as actions
 * on the event bus. Each new screen state runs through `Refresh`, which fills the header and gauge
 * and hands offer and rows to the base class. Buying takes two steps: a request action leads to
 * `BuyInfo` from the store, and that opens the confirm popup, whose play button sends the purchase
 * itself. Failures and the end of the term arrive as separate store events and become notices.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Passes;

public sealed class EventPassRootView : SimpleRootView;

/// <summary>The pass of the running event. It counts all plays of stages, except those that are given up. Its premium track costs gems.</summary>
public sealed class EventPassUIView : PassPageView
{
    const int HelpCategory = 5, HelpText = 7;

    Text _startTerm = null!, _endTerm = null!, _needPlayCount = null!, _nextLevel = null!, _nextLevelCaption = null!;
    Image _gauge = null!;
    Node _maxCount = null!, _needPlayCountObj = null!;
    /// <summary>
    /// Set by the first refresh that isn't cut short by maintenance. From then on the list keeps
    /// its scroll position.
    /// </summary>
    bool _isShown;

    static EventPassStore Store => EventPassStore.Instance;

    protected override Task ReceiveAllAsync() => EventBus.Instance.PublishAsync(new ReceiveAllEventPassRewardsAction(), Node.Life);
    protected override void AskToBuy() => EventBus.Instance.Publish(new RequestEventPassBuyInfoAction());
    protected override void ShowHelp() => AppServices.PopupProvider.Provide<HelpPopup>().Setup(HelpCategory, HelpText);
    protected override void Leave() => EventBus.Instance.Publish(new CloseEventPassAction());

    public override void Setup()
    {
        base.Setup();
        Store.Screen.Subscribe(screen => Refresh(screen.Top, screen.Levels)).AddTo(this);
        Store.Received.Subscribe(ShowReceived).AddTo(this);
        Store.BuyInfo.Subscribe(offer => Ask(offer.PaidCoins, offer.Price)).AddTo(this);
        Store.BuyFailed.Subscribe(_ => Tell("premium_event_pass_buy_fail_popup_desc")).AddTo(this);
        Store.ReceiveFailed.Subscribe(_ => Tell("receive_event_pass_reward_fail_popup_desc")).AddTo(this);
        Store.OutOfTerm.Subscribe(_ =>
        {
            // One reward on either track is enough. The check runs when the event arrives, on the
            // levels that the store holds at that moment.
            var isRewardWaiting = Store.Levels.Any(level =>
                level.FreeState == PassRewardState.Receivable || level.PremiumState == PassRewardState.Receivable);
            // The page closes only once the player has closed the notice.
            TellItIsOver(isRewardWaiting).OnClose.Subscribe(_ => Leave());
        }).AddTo(this);
    }

    static void ShowReceived(IReadOnlyList<RewardItemDto> items)
    {
        // One character or support card among the items is enough to add the caution text.
        // Otherwise the popup gets an empty text.
        var needsCaution = items.Any(item => item.Thumbnail.ItemType is ItemType.Character or ItemType.SupportCard);
        AppServices.PopupProvider.Provide<ReceivedItemPopup>()
            .Setup(items, needsCaution ? LocalizedText.Get("event-pass-ui-view-received-popup-caution") : "");
    }

    /// <summary>Tells the player that the pass has ended, and, if rewards are waiting, that these come to the gift box.</summary>
    public static CommonPopup TellItIsOver(bool isRewardWaiting) => Notices.Tell(LocalizedText.Get("label-event-pass-ui-view-title"),
        CommonTexts.GetText("out_of_term_event_pass_popup_desc")
            + (isRewardWaiting ? "\n" + LocalizedText.Get("event-pass-ui-view-after-term") : ""));

    static CommonPopup Tell(string text, string title = "event-pass-ui-view-error-popup-title") =>
        Notices.Tell(LocalizedText.Get(title), CommonTexts.GetText(text));

    /// <summary>
    /// Runs when the store delivers the player's gems and the price. The handlers are attached
    /// first and `Setup` comes last, because it also shows the popup.
    /// </summary>
    void Ask(int held, int price)
    {
        var popup = AppServices.PopupProvider.Provide<EventPassBuyConfirmPopup>();
        popup.PlayButton.WhenTapped(() => popup.Node.Run(async () =>
        {
            // The popup stays open behind the loading screen until the purchase action has been
            // handled.
            await DelayedLoadingScreen.CoverAsync(EventBus.Instance.PublishAsync(new BuyPremiumEventPassAction()));
            popup.Hide();
        }));
        popup.PurchaseDiaButtonInput.OnClickOnce.Subscribe(_ =>
        {
            // This button is visible only if the gems don't cover the price. If the store reports
            // the shown pass as over, the buy info is requested again instead of opening the
            // currency purchase.
            if (Store.IsShownPassOver) AskToBuy();
            else EventBus.Instance.Publish(new OpenCurrencyPurchaseAction());
            popup.Hide();
        }).AddTo(popup);
        popup.Setup(held, price);
    }

    /// <summary>
    /// Rebuilds the page for each screen state. Under maintenance it leaves at once, before
    /// anything on the page is changed.
    /// </summary>
    void Refresh(EventPassDto pass, IReadOnlyList<EventPassLevelDTO> levels)
    {
        if (pass.IsMaintenance)
        {
            Leave();
            return;
        }
        _imageBanner.Sprite = ResourceLoader.LoadEventPassBanner(pass.GameEventType, pass.EventPassId);
        _titleText.Value = EventPassMasterAPI.GetEventPassEntity(pass.EventPassId)?.Name ?? "";
        _startTerm.Value = TimeUtility.FormatDateTime(pass.StartDate);
        _endTerm.Value = TimeUtility.FormatDateTime(pass.EndDate, withZone: true);
        var missing = pass.PointsPerLevel - pass.PointInLevel;
        // At the highest level there is no next one, so both numbers are equal. The gauge is then
        // full, and the label with the missing points gives way to the maximum mark.
        var isTop = pass.NextLevel == pass.CurrentLevel;
        // With 30 of 100 points, the gauge is at 0.3 and 70 points are missing. The cast keeps the
        // fraction, which a division of whole numbers would cut to 0.
        _gauge.Fill = isTop ? 1 : (float)pass.PointInLevel / pass.PointsPerLevel;
        _maxCount.Active = isTop;
        _needPlayCountObj.Active = !isTop;
        _needPlayCount.Value = $"{missing:N0}";
        _nextLevel.Value = $"{pass.NextLevel}";
        if (isTop) _nextLevelCaption.Value = LocalizedText.Get("event-pass-ui-view-level");
        var offer = new PassOffer(LocalizedText.Format("event-pass-ui-view-premium-price", pass.PremiumPrice), AskToBuy, TakesGems: true);
        // The rows go in as a function because `Slot` reads `Offer`, which `Show` sets before it
        // calls the function. Rows built earlier would carry the previous offer.
        Show(pass.IsPremium, offer, () => levels.Select(RowOf));
        if (!_isShown) _rewards.JumpToCurrent();
        _isShown = true;

        PassRow RowOf(EventPassLevelDTO level) => new($"{level.Level}", level.IsReached, level.IsPassed, level.IsLastLevel,
            Slot(level.FreeRewardId, level.FreeItem, level.FreeAmount, level.FreeValidateId, level.FreeState, pass.EventPassId),
            Slot(level.PremiumRewardId, level.PremiumItem, level.PremiumAmount, level.PremiumValidateId, level.PremiumState, pass.EventPassId));
    }

    /// <summary>
    /// Builds one reward cell. The claim action runs only when the cell is tapped, and is tied to
    /// the life of this node.
    /// </summary>
    PassSlot Slot(int rewardId, ThumbnailDto item, int amount, int validateId, PassRewardState state, int passId) =>
        new(item, amount, state,
            () => EventBus.Instance.PublishAsync(new ReceiveEventPassRewardAction(rewardId, item, amount, validateId, passId), Node.Life), Offer);
}
