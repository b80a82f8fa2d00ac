/*
 * Fills the poster for a pack of parts boxes and wires its buttons for buying, drop rates, help
 * and guidelines. All but the closing of the popup is prepared in Setup, which leaves ShowPoster
 * to the end, as that also runs the inherited Setup. Taps go through Bind, so they count only once
 * the opening animation has ended.
 */
using Shared.Audio;

namespace Ostra.OutGame.Offers;

/// <summary>Sells a pack with boxes of bike parts, with all that must be known before buying one.</summary>
public sealed class PartsBoxAppealPopup : OfferPopup
{
    CommonButton _purchaseButton = null!, _guideLineButton = null!, _ratioButton = null!, _helpButton = null!;
    Text _priceText = null!;

    public override void Setup(ShopAppealModel offer)
    {
        _priceText.Value = offer.PriceText;
        // The sort is stable, so the boxes move to the end and the other items keep their order.
        ShowItems(offer.Items, last: ItemType.ImmediatePartsGacha);
        _ratioButton.Node.Active = offer.PartsBoxLists.Rates.Count > 0;
        _purchaseButton.Setup(SoundCatalogue.Se.Collect);
        Bind(_purchaseButton, () => Node.Run(() => BuyAsync(offer, AnalyticsPackPurchaseType.Shop)));
        Bind(_ratioButton,
            () => AppServices.PopupProvider.Provide<PartsBoxRewardRatioPopup>()
                .Setup(offer.PartsBoxLists.Rates, offer.PartsBoxLists.FixRates));
        Bind(_helpButton, ShowHelp);
        BindGuidelinesLink(_guideLineButton);
        // ShowPoster plays nothing for "0", so an offer without a voice gets this one instead.
        ShowPoster(offer.TitleTextureName, offer.BackGroundCharaId, offer.CharaColor,
            offer.ShowVoiceName != "0" ? offer.ShowVoiceName : "Combo/ch_040_combo_07");
    }

    static void ShowHelp()
    {
        var popup = Notices.TellWithClose(CommonTexts.GetText("skill_deck_parts_box_help_title"),
            CommonTexts.GetText("skill_deck_parts_box_help_discription"));
        popup.UpdateContentTextAlign(Align.Left);
    }
}
