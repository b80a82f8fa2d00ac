/*
 * Contains the popups of the collecting event: getting more items, the result of an ad, the offer
 * of both passes, and the confirmation of a purchase. Each Setup takes the data to display, fills
 * the texts and images, and ends with the inherited Setup. The first popup publishes its requests
 * on the event bus. The offer only exposes its two buy buttons, so its caller has to react to
 * them.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Collecting;

/// <summary>Shows the ways to get more items: on the map, in the shop, or for watching an ad.</summary>
public sealed class CollectingPopup : ClosePopup
{
    Text _titleText = null!, _collectingItemPossessionText = null!, _collectingItemCountText = null!;
    Text _getMovieRewardTicketCountText = null!, _watchMovieRewardTicketBalloonText = null!;
    Image _collectingIconImage = null!;
    Node _cmButtonBalloonObject = null!;
    CommonButton _mapButton = null!, _shopButton = null!, _cmButton = null!;

    public void Setup(CollectingViewModel collecting)
    {
        var store = CollectingStore.Instance;
        // Read once, so the button's text and the tap handler below agree on whether an ad is
        // needed.
        var skipsAd = VipPassStore.Instance.CanSkipAds;
        _titleText.Value = LocalizedText.Format("collecting-scene-title", TextFormat.InSentence(collecting.ItemName));
        _collectingIconImage.Sprite = ResourceLoader.LoadCollectingItemSprite(collecting.Event.ResourceId);
        _collectingItemPossessionText.Value = LocalizedText.Format("collecting-item-possession",
            TextFormat.InSentence(collecting.ItemName));
        _collectingItemCountText.Value = $"{store.HeldItemCount.CurrentValue:N0}";

        // Published before the remaining count is read below. The popup reads that count once and
        // doesn't subscribe to it, so a later change isn't displayed.
        EventBus.Instance.Publish(new RefreshCollectingAdCountAction());
        // Offer no ad if the daily limit leaves no room for its reward.
        var room = store.RoomFor();
        var found = CommonConstants.GetInt("movie_reward_collecting_item_count");
        // Without room this is 0 whatever the daily count is, which disables the button and hides
        // its balloon.
        var left = room > 0 ? store.RemainingAdRewardCount.CurrentValue : 0;
        // If an ad gives 10 items and there is room for 4, the text says 4. With no room at all it
        // says 10, the normal amount, while the button is disabled.
        var reward = room > 0 ? Math.Min(found, room) : found;
        _getMovieRewardTicketCountText.Value = skipsAd ? LocalizedText.Get("collecting-popup-skip-get-movie-reward-collecting-item")
            : LocalizedText.Format("collecting-popup-get-movie-reward-collecting-item", reward,
                RewardLookup.GetUnitWord(ItemType.CollectingItem, collecting.Event.ItemId));
        _cmButton.SetInteractable(left > 0);
        _cmButtonBalloonObject.Active = left > 0;
        _watchMovieRewardTicketBalloonText.Value = LocalizedText.Format("challenge-ticket-popup-watch-movie-reward-ticket-balloon", left);

        _mapButton.OnClickOnce.Subscribe(_ => SceneNavigator.OpenDeepLink(SceneNames.OutGameMap))
            .AddTo(this);
        _shopButton.OnClickOnce.Subscribe(_ => SceneNavigator.ChangeScene(new ShopSceneContext(ShopCategory.Other, collecting.Event.ShopItemId, false)))
            .AddTo(this);
        _cmButton.WhenTapped(() => Node.Run(async () =>
        {
            // Players who can skip ads go straight on. For the others, an ad that doesn't succeed
            // ends the handler here: the popup stays open and no reward is requested.
            if (!skipsAd && !await RewardedVideoAd.TryShowAsync(Node.Life)) return;
            // The reward is requested when the popup closes, not when the ad ends. The
            // subscription comes before Hide, so that the closing can't be missed.
            OnClose.Subscribe(_ => EventBus.Instance.Publish(new CollectingAdRewardAction()));
            Hide();
        }));
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>Shows what the player has received for watching an ad.</summary>
public sealed class CollectingAcquisitionPopup : ClosePopup
{
    Text _descriptionText = null!, _beforeCollectingItemCountText = null!, _afterCollectingItemCountText = null!;
    Image _collectingItemImage = null!;

    public void Setup(CollectingAdRewardResult found)
    {
        _descriptionText.Value = LocalizedText.Format("collecting-acquisition-popup-get-movie-reward-collecting-item",
            TextFormat.InSentence(found.ItemName), found.Amount, RewardLookup.GetUnitWord(ItemType.CollectingItem, found.ItemId));
        _collectingItemImage.Sprite = ResourceLoader.LoadGenericItemSprite(ItemType.CollectingItem, found.ItemId);
        // HeldCount already includes the reward: with 12 held and 5 received, the popup shows 7
        // before and 12 after.
        _beforeCollectingItemCountText.Value = $"{found.HeldCount - found.Amount:N0}";
        _afterCollectingItemCountText.Value = $"{found.HeldCount:N0}";
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>Offers both passes of the event.</summary>
public sealed class CollectingVipPurchasePopup : ClosePopup
{
    Text _titleText = null!, _vipPassDescText = null!, _buyGoldVipPassButtonText = null!, _buyPlatinumVipPassButtonText = null!;
    Image _collectingDescImage = null!;
    CommonButton _buyGoldVipPassButton = null!, _buyPlatinumVipPassButton = null!, _guidelineButton = null!;

    /// <summary>
    /// The popup doesn't handle purchases itself. The caller subscribes to these two inputs to
    /// start them.
    /// </summary>
    public IButtonInput BuyGoldVipPassButtonInput => _buyGoldVipPassButton;
    public IButtonInput BuyPlatinumVipPassButtonInput => _buyPlatinumVipPassButton;

    public void Setup(CollectingVipOffer offer)
    {
        _titleText.Value = LocalizedText.Format("collecting-vip-popup-title-text", offer.EventName);
        _collectingDescImage.Sprite = ResourceLoader.LoadCollectingSprite("bnr_info_collecting_vip_{0:D3}", offer.CollectingId);
        // The paragraphs of this text must be separated by a blank line, because the code below
        // cuts at the first one when EndText is empty. Without a blank line the whole text would
        // remain.
        var text = CommonTexts.Format("collecting_vip_pass_description", offer.EventName, offer.StartText, offer.EndText, offer.TargetText);
        // The second paragraph gives the dates. It is left out if there is no end date.
        _vipPassDescText.Value = offer.EndText.Length > 0 ? text : text.Split("\n\n")[0];
        Show(_buyGoldVipPassButton, _buyGoldVipPassButtonText, offer.HasGold, offer.GoldPrice);
        Show(_buyPlatinumVipPassButton, _buyPlatinumVipPassButtonText, offer.HasPlatinum, offer.PlatinumPrice);
        _guidelineButton.WhenTapped(() => RealMoneyPurchase.ShowGuidelines());
        Setup(useDefaultButtonSE: true);
    }

    /// <summary>
    /// A pass that is already owned can't be tapped, and its button says so instead of giving the
    /// price.
    /// </summary>
    static void Show(CommonButton button, Text text, bool isOwned, int price)
    {
        button.SetInteractable(!isOwned);
        text.Value = isOwned ? LocalizedText.Get("collecting-vip-popup-already-buy-button-text")
            : LocalizedText.Format("collecting-vip-popup-buy-button-text", price);
    }
}

/// <summary>
/// Asks for a last confirmation before one of the passes is bought, with texts that depend on the
/// pass.
/// </summary>
public sealed class CollectingVipConfirmPopup : ChoicePopup
{
    Text _descText = null!, _cautionText = null!, _priceButtonText = null!;

    public void Setup(int price, string endText, CollectingVipStatus status)
    {
        // The status picks the group of text keys, to which the endings below are added. Every
        // status other than Gold gets the platinum texts, so a new kind of pass would need its own
        // case.
        var texts = "collecting-vip-con-firm-popup-" + (status == CollectingVipStatus.Gold ? "gold" : "platinum");
        _descText.Value = LocalizedText.Get(texts + "-desc-text");
        // The caution mentions the end date, so it stays blank for an event without one.
        _cautionText.Value = endText.Length > 0 ? LocalizedText.Format(texts + "-caution-text", endText) : "";
        _priceButtonText.Value = LocalizedText.Format("collecting-vip-popup-buy-button-text", price);
        Setup(useDefaultButtonSE: true);
    }
}
