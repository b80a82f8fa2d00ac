/*
 * Offers a pack in one of three ways: for a currency, for watching an ad, or without the ad for
 * players with a pass. Setup shows the matching buttons, and ShowCost works out whether the player
 * can pay. Both ad buttons end in CompleteAdvert, which emits OnSuccessShowAd and closes the
 * popup. The popup never buys anything itself: its opener subscribes to the yes button and to that
 * event.
 */
using Ostra.OutGame.Shop;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>Asks for confirmation before the player buys a pack for gems or ostra (the game's coins), or gets it for watching a video ad.</summary>
public sealed class ShopPackBuyConfirmPopup : ChoicePopup
{
    const string Texts = "shop-pack-buy-confirm-popup-";
    readonly Subject<Unit> _onSuccessShowAd = new();

    Text _name = null!, _description = null!, _costItemType = null!, _prevCostItemAmountText = null!, _afterCostItemAmountText = null!;
    ShopPackThumbView _shopPackThumbView = null!;
    PackContentsView _itemRoot = null!;
    Node _costItemArea = null!;
    Image _costItemImage = null!;
    CommonButton _watchCmButton = null!, _skipWatchCmButton = null!, _purchaseDiaButton = null!;
    Color _costColor, _costLackColor;

    public IButtonInput WatchCmButtonInput => _watchCmButton;
    public IButtonInput PurchaseDiaButtonInput => _purchaseDiaButton;

    /// <summary>Emitted when a video ad was watched, or when a pass makes that unnecessary.</summary>
    public Observable<Unit> OnSuccessShowAd => _onSuccessShowAd;

    public void Setup(ShopPackCell pack, int owned)
    {
        _name.Value = TextFormat.ToNonBreakingSpaces(pack.Name);
        _shopPackThumbView.Setup(pack.PackRarity, isAdvert: false);
        _itemRoot.Show(pack.Contents);
        // For a pack with a price this is only a first state: ShowCost runs later and may replace
        // the yes button with the gem button.
        _costItemArea.Active = _yesButton.Node.Active = !pack.IsAdReward;
        var canSkip = VipPassStore.Instance.CanSkipAds;
        // A limit of 0 means that the pack can be bought any number of times.
        var isLeft = pack.MaxBuyableCount == 0 || pack.RemainingBuyCount > 0;
        // An ad pack shows exactly one of these two buttons, and a pack with a price shows
        // neither. When none are left, the button stays visible but is disabled.
        _watchCmButton.Node.Active = pack.IsAdReward && !canSkip;
        _skipWatchCmButton.Node.Active = pack.IsAdReward && canSkip;
        // Only ShowCost turns this on, so it stays off for ad packs.
        _purchaseDiaButton.Node.Active = false;
        foreach (var button in (ReadOnlySpan<CommonButton>)[_watchCmButton, _skipWatchCmButton]) button.SetInteractable(isLeft);
        if (pack.IsAdReward) _description.Value = LocalizedText.Get(Texts + "description");
        else ShowCost(pack, owned, isLeft);

        _yesButton.Setup(SoundCatalogue.Se.Billing);
        _closeButton.Setup(SoundCatalogue.Se.Close);
        _purchaseDiaButton.Setup(SoundCatalogue.Se.Popshop);
        // An ad that fails leaves the popup open, so this button can be tapped again. The skip
        // button completes at once and therefore listens for a single click.
        _watchCmButton.WhenTapped(() => Node.Run(WatchAdvert), SoundCatalogue.Se.Collect);
        _skipWatchCmButton.Setup(SoundCatalogue.Se.Collect);
        _skipWatchCmButton.OnClickOnce.Subscribe(_ => CompleteAdvert()).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    void ShowCost(ShopPackCell pack, int owned, bool isLeft)
    {
        // Negative when the player has too little: 300 owned and a cost of 500 give -200.
        var after = owned - pack.CostValue;
        _costItemType.Value = ShopTexts.GemLabel(Texts, pack.CostKind);
        _costItemImage.Sprite = ResourceLoader.LoadGenericItemSprite(pack.CostKind, 0);
        Show(_prevCostItemAmountText, owned);
        Show(_afterCostItemAmountText, after);
        // Gems are offered only if they are what is missing. With a pack that is sold out, or a
        // shortage of another currency, the yes button stays visible and is disabled below.
        var needsGems = after < 0 && isLeft && ShopPurchaseRules.IsGems(pack.CostKind);
        _yesButton.Node.Active = !needsGems;
        _purchaseDiaButton.Node.Active = needsGems;
        _yesButton.SetInteractable(after >= 0 && isLeft);
        _description.Value = needsGems ? LocalizedText.Get(Texts + "not-purchasable")
            : LocalizedText.Format(Texts + "purchasable", TextFormat.InSentence(ShopTexts.CurrencyName(pack.CostKind)));

        // Amounts below zero are shown as 0, so -200 never appears. The colour for a shortage
        // starts at 0: paying 500 out of 500 shows a 0 in that colour, although the purchase is
        // allowed.
        void Show(Text text, int amount)
        {
            text.Value = $"{Math.Max(0, amount):N0}";
            text.Color = amount < 1 ? _costLackColor : _costColor;
        }
    }

    /// <summary>
    /// If the ad returns false, nothing is emitted and the popup stays open.
    /// </summary>
    async Task WatchAdvert()
    {
        if (await RewardedVideoAd.TryShowAsync(Node.Life)) CompleteAdvert();
    }

    /// <summary>
    /// Emits before hiding, because ShopMainView ties its subscription to the popup, and closing
    /// first could dispose it before the purchase is requested.
    /// </summary>
    void CompleteAdvert()
    {
        _onSuccessShowAd.OnNext(Unit.Default);
        Hide();
    }
}
