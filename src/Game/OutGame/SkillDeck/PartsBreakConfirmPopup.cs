using Ostra.Stores;

namespace Ostra.OutGame.SkillDeck;

/// <summary>Asks before parts are broken down into bolts.</summary>
public sealed class PartsBreakConfirmPopup : ChoicePopup
{
    Text _titleView = null!, _amount = null!, _contentText = null!, _breakCountText = null!;
    Node _arrowObject = null!, _numText = null!;
    SelectSkillDeckThumbnailView _partThumbnail = null!;
    Thumb _boltThumb = null!;

    /// <param name="isBulk">Whether many parts are broken down at once, or only one.</param>
    public void Setup(IReadOnlyList<SkillDeckPart> parts, bool isBulk)
    {
        _titleView.Value = LocalizedText.Get("skill-deck-parts-break-popup-title");
        _arrowObject.Active = !isBulk;
        _partThumbnail.Node.Active = !isBulk;
        _contentText.Node.Active = isBulk;
        _numText.Active = isBulk;
        if (isBulk) _breakCountText.Value = LocalizedText.Format("number-of-parts-acquisitions-description", parts.Count);
        else _partThumbnail.Setup(new(parts[0]));
        _boltThumb.Setup(ItemType.Bolt, 0, ThumbFrames.Of(ItemType.Bolt));
        _amount.Value = LocalizedText.Format("item-count", parts.Sum(part => part.Bolts.Amount));
        _yesButton.OnClickOnce.Subscribe(_ => Break(parts[0], isBulk)).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    static void Break(SkillDeckPart part, bool isBulk)
    {
        var store = SkillDeckStore.Instance;
        if (store.Break(isBulk ? store.BulkBreakable() : store.BreakableOf(part.PrimaryIndex, part.PartsType)))
            Notices.TellWithClose(PopupTexts.Confirm, LocalizedText.Get("skill-deck-parts-break-complete-popup-description"));
    }
}
