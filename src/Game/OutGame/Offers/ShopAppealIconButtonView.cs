/*
 * Shows one offer as an icon and keeps its remaining time current. SetUp puts an offer in or, with
 * null, hides the icon; the regular refresh and the tap handler both work on the offer kept in
 * _offer. When its time has run out, the refresh asks ShopStore to look for offers and leaves the
 * icon as it is until SetUp is called again.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Offers;

/// <summary>The icon of an offer beside the map: its kind, the time that is left, and a badge until the player has opened it.</summary>
public sealed class ShopAppealIconButtonView : Component
{
    Node _currencyGroup = null!, _defaultCharaDiaGroup = null!, _selectCharaDiaGroup = null!, _gachaGroup = null!, _partsBoxGroup = null!;
    Node _limitText = null!;
    Image _shopGroup = null!, _selectDiaCharaImage = null!, _gachaCharaImage = null!;
    CommonButton _popupButton = null!;
    Text _limitTime = null!, _limitUnit = null!;
    Noti _noties = null!;
    ShopAppealModel? _offer;

    protected override void OnCreate()
    {
        _popupButton.WhenTapped(Open);
        // This is registered once and reads _offer at each run, so it follows whichever offer
        // SetUp stored last and does nothing while there is none.
        this.RefreshRegularly(() =>
        {
            if (_offer is null) return;
            // The offer has ended: look for others.
            if (SecondsLeft(_offer) < 0) ShopStore.Instance.LookForOffers();
            else ShowTerm(_offer);
        });
    }

    /// <param name="offer">Null hides the icon.</param>
    public void SetUp(ShopAppealModel? offer)
    {
        _offer = offer;
        Node.Active = offer is not null;
        if (offer is null) return;
        var kind = offer.Kind;
        var courier = offer.BackGroundCharaId;
        _currencyGroup.Active = kind == ShopAppealKind.ShopCurrency;
        _shopGroup.Node.Active = kind == ShopAppealKind.ShopPackNormal;
        _gachaGroup.Active = kind == ShopAppealKind.ShopPackGachaGetChara;
        _partsBoxGroup.Active = kind == ShopAppealKind.ShopPackPartsBox;
        // A courier id of 0 means that the offer has no courier, so the default picture takes the
        // place of the courier's.
        _defaultCharaDiaGroup.Active = courier == 0;
        _selectCharaDiaGroup.Active = courier > 0;
        if (_shopGroup.Node.Active) _shopGroup.Sprite = ResourceLoader.LoadItemPackSprite(offer.PackRarity);
        if (courier > 0) _selectDiaCharaImage.Sprite = _gachaCharaImage.Sprite = ResourceLoader.LoadCharacterThumbSprite(courier, "smile");
        _noties.SetNoti(!offer.IsCheckedByButton);
        ShowTerm(offer);
    }

    /// <summary>
    /// An end that is far off isn't shown at all, and the texts are then left unchanged because
    /// they are hidden.
    /// </summary>
    void ShowTerm(ShopAppealModel offer)
    {
        var left = SecondsLeft(offer);
        _limitText.Active = !TimeUtility.IsFarOff(left);
        if (_limitText.Active) (_limitTime.Value, _limitUnit.Value) = TimeUtility.RemainingTimePartsOrEnd(left);
    }

    /// <summary>
    /// An offer without a period gets long.MaxValue, which is never below 0, so it never counts as
    /// ended. For gems, the end of the sale comes before the offer's own period.
    /// </summary>
    static long SecondsLeft(ShopAppealModel offer) =>
        offer.HasPeriod ? TimeUtility.SecondsUntil(offer.CurrencyProduct?.SaleEndText ?? offer.PeriodText) : long.MaxValue;

    /// <summary>
    /// The event is published only for an offer not yet marked as checked, the same flag that SetUp
    /// reads for the badge.
    /// </summary>
    void Open()
    {
        if (_offer is not { } offer) return;
        OfferPopup.Open(offer);
        if (!offer.IsCheckedByButton) EventBus.Instance.Publish(new ShopAppealCheckedAction(offer));
    }
}
