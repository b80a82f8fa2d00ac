namespace Ostra.UI;

/// <summary>A short description of an item, beside its thumbnail, which stays bright while the screen is dimmed. A tap anywhere closes the popup.</summary>
public sealed class ItemDetailPanelPopup : BasePopup
{
    /// <summary>The space between the thumbnail and the text, and between the text and the edges of the screen.</summary>
    const float Gap = 18, Margin = 16;

    CommonButton _closeBgButton = null!;
    Thumb _highlightThumb = null!, _cellThumb = null!;
    Node _cell = null!;
    Text _name = null!, _description = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeBgButton;

    public void Setup(ItemType type, int id, ThumbFrame frame, Component anchor)
    {
        _highlightThumb.Setup(type, id, frame);
        _cellThumb.Setup(type, id, frame);
        _name.Value = RewardLookup.GetName(type, id);
        _description.Value = RewardLookup.GetDescription(type, id);
        PlaceBeside(anchor);
        Setup(useDefaultButtonSE: true);
    }

    /// <summary>Covers the tapped thumbnail with a copy, whichever camera draws it. The text is put on the side with more room.</summary>
    void PlaceBeside(Component anchor)
    {
        var from = anchor.Node.ShownBy!;
        var to = Node.ShownBy!;
        var corners = anchor.Box.Corners();
        Box.ToLocal(from.ToScreen(corners[0]), to, out var low);
        Box.ToLocal(from.ToScreen(corners[2]), to, out var high);
        var thumb = _highlightThumb.Box;
        var cell = _cell.Box!;
        var screen = Box.Size;
        thumb.Anchored = (low + high) / 2;
        _highlightThumb.Place.LocalScale = new((high.Y - low.Y) / thumb.Size.Y);
        var side = thumb.Anchored.Y > 0 ? -1 : 1;
        var reach = Math.Max(0, (screen.X - cell.Size.X) / 2 - Margin);
        cell.Anchored = new(Math.Clamp(thumb.Anchored.X, -reach, reach),
            thumb.Anchored.Y + side * ((high.Y - low.Y + cell.Size.Y) / 2 + Gap));
    }
}
