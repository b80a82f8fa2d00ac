/*
 * Fills one row of the gift box list: the kind of the row decides which groups of nodes are
 * visible and whether the row can be tapped, and only gifts go on to fill in texts and a
 * thumbnail. The thumbnail class adds an amount label to the common item thumbnail, and the popup
 * for the video ad uses it for its rows too.
 */
using Ostra.Stores;

namespace Ostra.OutGame.UI.Popup;

/// <summary>A row of the gift box: a gift, a collected gift, or one of the two offers for more (a video ad, the offer wall).</summary>
public sealed class GiftBoxCellView : SelectableScrollListView.AnimationCellView<GiftBoxCellData, GiftBoxCellView>
{
    GiftBoxItemThumbView _thumb = null!;
    Text _name = null!, _description = null!, _note = null!, _presentAtText = null!, _limitAtText = null!, _receiveAtText = null!;
    Text _unreceivedButtonText = null!, _receivedButtonText = null!;
    Node _normalObj = null!, _presentAtObj = null!, _limitAtObj = null!, _receiveAtObj = null!, _cmObj = null!, _cmButtonObj = null!;
    Node _offerWallObj = null!, _offerWallButtonObj = null!;

    public override void SetData(GiftBoxCellData? gift)
    {
        base.SetData(gift);
        if (gift is null) return;
        var isWaiting = gift.Kind == GiftBoxCellKind.Unreceived;
        var isReceived = gift.Kind == GiftBoxCellKind.Received;
        _normalObj.Active = isWaiting || isReceived;
        _cmObj.Active = _cmButtonObj.Active = gift.Kind == GiftBoxCellKind.MovieAd;
        _offerWallObj.Active = _offerWallButtonObj.Active = gift.Kind == GiftBoxCellKind.OfferWall;
        _unreceivedButtonText.Node.Active = _presentAtObj.Active = _limitAtObj.Active = isWaiting;
        _receivedButtonText.Node.Active = _receiveAtObj.Active = isReceived;
        // The last case leaves the offer wall row open to taps and a collected gift closed to
        // them.
        _input.Interactable = gift.Kind switch
        {
            GiftBoxCellKind.Unreceived => gift.CanCollect,
            GiftBoxCellKind.MovieAd => gift.CanWatchAd,
            _ => !isReceived,
        };
        // The two offer rows end here, with the gift's texts and thumbnail left as they were.
        if (!_normalObj.Active) return;
        _thumb.SetupGiftBox(gift);
        _name.Value = gift.Name;
        _description.Value = gift.Description;
        _note.Value = gift.Note;
        // A note takes the place of the description, so exactly one of the two is active.
        _description.Node.Active = gift.Note == "";
        _note.Node.Active = gift.Note != "";
        _presentAtText.Value = gift.PresentAt;
        _receiveAtText.Value = gift.ReceiveAt;
        _limitAtText.Value = LocalizedText.Format("gift-box-cell-view-term", gift.Remaining);
    }
}

public sealed class GiftBoxItemThumbView : ItemThumbView
{
    Text _valueText = null!;

    public void SetupGiftBox(GiftBoxCellData gift)
    {
        if (gift.Item is { } item) Setup(item.ItemType, item.ItemId, ThumbFrames.Of(item.ItemType, item.BackgroundRarity));
        // An amount of 1 shows no label, while 1200 reads "x1,200" where the culture groups digits
        // by commas.
        _valueText.Node.Active = gift.Amount > 1;
        _valueText.Value = $"x{gift.Amount:N0}";
    }
}
