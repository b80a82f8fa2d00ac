/*
 * Works out from the items whether the pack holds an outfit, voices or both, and picks the header,
 * detail text and courier's picture to match. The purchase runs in this popup through BuyAsync,
 * which hides it after a success. The pose comes from CourierOfferPopup.
 */
using Shared.Audio;

namespace Ostra.OutGame.Offers;

/// <summary>Advertises an outfit or voices of one courier, and sells them right here.</summary>
public sealed class VoicePackAppealPopup : CourierOfferPopup
{
    Text _description = null!, _detailDescription = null!, _priceText = null!, _purchasedText = null!, _lineText = null!;
    Node _balloon = null!;
    CommonButton _purchaseButton = null!, _guideLineButton = null!;

    /// <summary>Where the player met the offer.</summary>
    public AnalyticsPackPurchaseType OfferSource { get; set; }

    public override void Setup(ShopAppealModel offer)
    {
        // 0 means that there is no outfit, and the checks for outfit > 0 below rely on it.
        var outfit = offer.Items.FirstOrDefault(item => item.ItemType == ItemType.AnotherCostume)?.OptionId.ToInt() ?? 0;
        var hasVoices = offer.Items.Any(item => item.ItemType is ItemType.VoicePack or ItemType.SkillVoice or ItemType.HideoutVoice);
        // The last case takes every pack without an outfit, whether or not voices were found.
        var (title, detail) = (outfit > 0, hasVoices) switch
        {
            (true, true) => ("costume_voice_pack_header", "another_costume_and_voice"),
            (true, false) => ("costume_pack_header", "another_costume_only"),
            _ => ("voice_pack_header", "voice_only"),
        };
        _description.Value = offer.Description;
        // If the player doesn't own the courier, the notice about the lock replaces the detail
        // text, and the purchase button is disabled further down.
        _detailDescription.Value = offer.OwnsCharacter ? CommonTexts.GetText(detail + "_appeal_popup_desc_detail_text")
            : LocalizedText.Get("label-shop-pack-cell-view-lock-obj");
        _balloon.Active = outfit > 0;
        if (outfit > 0) _lineText.Value = LocalizedText.Get($"another-costume-view-line-{outfit}");
        ShowItems(offer.Items);
        _priceText.Value = offer.PriceText;
        // The price and the note that the pack is bought exclude each other.
        _priceText.Node.Active = !offer.IsSoldOut;
        _purchasedText.Node.Active = offer.IsSoldOut;
        _purchaseButton.Setup(SoundCatalogue.Se.Billing);
        _purchaseButton.SetInteractable(offer is { OwnsCharacter: true, IsSoldOut: false });
        // OfferSource is read at the tap, not here. That matters because ShopAppealPopupView sets
        // it only after Open has already run this method.
        Bind(_purchaseButton, () => Node.Run(() => BuyAsync(offer, OfferSource)));
        BindGuidelinesLink(_guideLineButton);
        // An outfit replaces the usual picture with the courier wearing it. Null lets ShowPoster
        // load the usual one.
        ShowPoster("OutGame/Pack_CostumeVoice/" + title, offer.BackGroundCharaId, offer.CharaColor, offer.ShowVoiceName,
            outfit > 0 ? ResourceLoader.LoadCostumeStill(outfit, ResourceLoader.Smiling) : null);
    }
}
