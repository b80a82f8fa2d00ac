/*
 * Serves two kinds of offer with one layout: CurrencyProduct decides whether the gem area or the
 * pack area is filled. A pack's button leads to the shop scene, while gems start a purchase from
 * here and the popup waits for the shop's list to change. Both ways end in ShowPoster, which also
 * runs the inherited Setup.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Offers;

/// <summary>Advertises a pack, which is bought in the market, or gems, which are bought right here.</summary>
public sealed class ShopAppealPopup : OfferPopup
{
    /// <summary>
    /// NoDescription is a marker in the offer's data, not a text to display: ShowPack hides the
    /// description when it finds it.
    /// </summary>
    const string Texts = "shop-appeal-popup-", NoDescription = "empty";

    Node _shopPackArea = null!, _coinPackArea = null!, _descriptionObj = null!, _balloonImage = null!, _plusSymbol = null!;
    Text _description = null!, _balloon = null!, _quantity = null!, _quantityDetail = null!, _price = null!, _limitDate = null!;
    Text _freebieName = null!;
    Image _diaImage = null!;
    ShopAppealItemThumbView _freebie = null!;
    OfficialSiteBannerView _siteBanner = null!;
    IDisposable? _buying;
    CommonButton _shopButton = null!, _purchaseButton = null!, _guideLineButton = null!;

    public override void Setup(ShopAppealModel offer)
    {
        var gems = offer.CurrencyProduct;
        _shopPackArea.Active = gems is null;
        _coinPackArea.Active = gems is not null;
        _guideLineButton.Node.Active = gems is not null;
        if (gems is null) ShowPack(offer);
        else ShowGems(offer, gems);
        if (offer.IsShowOfficialLink) _siteBanner.Setup(offer);
        // The fallback voice depends on the kind of offer, and is used when the offer names "0",
        // which would otherwise be silent.
        var usualVoice = gems is null ? "Combo/ch_010_combo_08" : "Combo/ch_008_combo_11";
        ShowPoster(offer.TitleTextureName, offer.BackGroundCharaId, offer.CharaColor,
            offer.ShowVoiceName != "0" ? offer.ShowVoiceName : usualVoice);
    }

    void ShowPack(ShopAppealModel offer)
    {
        _descriptionObj.Active = offer.Description != NoDescription;
        _description.Value = offer.Description;
        ShowItems(offer.Items);
        ShowTerm(offer.HasPeriod, "item-pack-limit-date", offer.PeriodText);
        BindShopLink(_shopButton, offer);
    }

    /// <summary>
    /// The large number is the total and the detail line splits it: 100 paid and 20 free gems give
    /// "x120", with 100 and the free part passed to the detail text. Without free gems that part is
    /// empty and the balloon is hidden.
    /// </summary>
    void ShowGems(ShopAppealModel offer, ShopCoinRow gems)
    {
        _diaImage.Sprite = ResourceLoader.LoadSpriteByPath("Item/Thumb_256/" + gems.ImageName);
        var free = gems.FreeCoin > 0 ? Format("currency-free-currency", $"{gems.FreeCoin:N0}") : "";
        _quantity.Value = $"x{gems.Coin + gems.FreeCoin:N0}";
        _quantityDetail.Value = Format("currency-quantity-detail", $"{gems.Coin:N0}", free);
        _balloonImage.Active = gems.FreeCoin > 0;
        _balloon.Value = Format("currency-balloon", gems.FreeCoin);
        _plusSymbol.Active = gems.FirstReward is not null;
        if (gems.FirstReward is { } gift)
        {
            // The picture is set up from OptionId, but the name below is looked up by Id.
            _freebie.Setup(new(gift.Type, gift.Amount, gift.OptionId));
            _freebieName.Value = RewardLookup.GetName(gift.Type, gift.Id);
        }
        // Whether there is a term comes from the offer, but the date comes from the gem product.
        ShowTerm(offer.HasPeriod, "currency-term", gems.SaleEndText);
        _price.Value = gems.PriceLabel;
        Bind(_purchaseButton, () => Buy(gems.ShopCoinId));
        BindGuidelinesLink(_guideLineButton);
    }

    /// <summary>
    /// Buys the gems, and closes the popup when the purchase changes the list of gems. Other changes are ignored, such as the end of an offer.
    /// </summary>
    void Buy(int gems)
    {
        // A purchase that was cancelled leaves its subscription waiting. Dropping it before the
        // next try keeps a single one alive.
        _buying?.Dispose();
        var shop = ShopStore.Instance;
        // The subscription has to be in place before the action is published, or a change made
        // during publishing would be missed. IsPurchasing is checked at the moment of each change.
        _buying = shop.CoinRowsChanged.Where(_ => shop.IsPurchasing).Take(1).Subscribe(_ => Hide()).AddTo(this);
        EventBus.Instance.Publish(new ShowShopCoinAction(gems, true));
    }

    /// <summary>
    /// The date is formatted only if there is a term, so an offer without one may have any text
    /// there.
    /// </summary>
    void ShowTerm(bool hasTerm, string text, string date)
    {
        _limitDate.Node.Active = hasTerm;
        if (hasTerm) _limitDate.Value = Format(text, TimeUtility.FormatMonthDayTime(date, withZone: true));
    }

    static string Format(string text, params object[] values) => LocalizedText.Format(Texts + text, values);
}
