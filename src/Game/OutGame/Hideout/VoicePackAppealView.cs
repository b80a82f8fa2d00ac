using Ostra.OutGame.Offers;
using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>Offers outfits and voices of the player's couriers when the own hideout opens: each pack once, and one a day.</summary>
public sealed class VoicePackAppealView : Component
{
    public async Task Appeal(CancellationToken cancellation)
    {
        if (VoicePackAppeal.HasShownToday) return;
        var offers = new ShopAppealModelFactory(ShopStore.Instance.GetPriceLabel);
        foreach (var pack in VoicePackAppeal.AppealablePacks(TimeUtility.Now))
        {
            if (offers.ForVoicePack(pack) is not { } offer) continue;
            ShopAppealAPI.Show(offer.Kind, offer.TargetId);
            EventBus.Instance.Publish(new ShopAppealShownAction(IsCoin: false, offer.TargetId));
            await ShopAppealPopupView.ShowAsync(offer, AnalyticsPackPurchaseType.Hideout, cancellation);
            HideoutRewardActions.MarkPackAppealed(pack.PackId);
            return;
        }
    }
}
