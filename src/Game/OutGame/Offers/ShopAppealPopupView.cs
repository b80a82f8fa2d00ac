using Ostra.Stores;

namespace Ostra.OutGame.Offers;

/// <summary>On the recruiting screens, shows offers for couriers that the player has just got, one after another, and packs they ask for.</summary>
public sealed class ShopAppealPopupView : SimpleViewBase
{
    /// <summary>Whether offers are being shown. The page repeats its request for them whenever it is updated.</summary>
    bool _isShowing;

    public override void Setup()
    {
        GachaTopStore.Instance.AppealPacksChanged.Merge(FesGachaStore.Instance.AppealPacks).Where(_ => !_isShowing)
            .Subscribe(offers => Node.Run(() => ShowAsync(offers))).AddTo(this);
        GachaTopStore.Instance.AppealPackRequested.Subscribe(offer => Node.Run(() => ShowAsync(offer, AnalyticsPackPurchaseType.GachaTop,
            Node.Life))).AddTo(this);
    }

    async Task ShowAsync(IReadOnlyList<ShopAppealModel> offers)
    {
        _isShowing = true;
        try
        {
            foreach (var offer in offers) await ShowAsync(offer, AnalyticsPackPurchaseType.Immediate, Node.Life);
        }
        finally
        {
            _isShowing = false;
        }
    }

    /// <returns>Completes when the player has closed it, and has seen what they bought.</returns>
    public static async Task ShowAsync(ShopAppealModel offer, AnalyticsPackPurchaseType place, CancellationToken life)
    {
        var popup = OfferPopup.Open(offer);
        if (popup is VoicePackAppealPopup voices) voices.OfferSource = place;
        var closed = popup.OnClose.FirstOrDefaultAsync(Unit.Default, life);
        if (!offer.IsCheckedByButton) EventBus.Instance.Publish(new ShopAppealCheckedAction(offer));
        EventBus.Instance.Publish(new ShopAppealGachaTopShownAction(offer));
        await closed;
        await Wait.Until(() => !PopupProvider.Instance.HasPopup, life);
    }
}
