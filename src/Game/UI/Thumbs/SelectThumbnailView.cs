namespace Ostra.UI;

/// <summary>A candidate in a list from which one is picked.</summary>
public interface ISelectThumbnail
{
    CommonButton Button { get; }
    void Setup(CharacterInventoryItemDto item);

    /// <summary>For lists in which skills are trained.</summary>
    void ShowSkillLevel(bool isShown);
    void ShowSelect();
    void ResetSelected();
    void SetButtonEnabled(bool isEnabled);
}

/// <summary>
/// What all candidates show: the mark of the chosen one, the deck that they are in, and paleness when they can't be picked.
/// </summary>
public abstract class SelectThumbnailView : Component, ISelectThumbnail
{
    const float PaleAlpha = .6f;

    CanvasGroup _canvasGroup = null!;
    Node _selectObject = null!, _normalDeckTag = null!, _raidDeck01Tag = null!, _raidDeck02Tag = null!, _raidDeck03Tag = null!;

    public abstract CommonButton Button { get; }

    public virtual void Setup(CharacterInventoryItemDto item)
    {
        _normalDeckTag.Active = !item.DeckFlag && item.DeckId != 0;
        foreach (var (i, tag) in (ReadOnlySpan<(int, Node)>)[(1, _raidDeck01Tag), (2, _raidDeck02Tag), (3, _raidDeck03Tag)])
            tag.Active = item.DeckFlag && item.DeckId == i;
        _canvasGroup.Alpha = item.IsEnabled ? 1 : PaleAlpha;
    }

    public virtual void ShowSkillLevel(bool isShown) { }
    public void ShowSelect() => _selectObject.Active = true;
    public void ResetSelected() => _selectObject.Active = false;
    public void SetButtonEnabled(bool isEnabled) => Button.SetEnabled(isEnabled);
}

public sealed class SelectSupportThumbnailView : SelectThumbnailView
{
    SupportThumbView _supportThumb = null!;

    public override CommonButton Button => _supportThumb.Button;

    public override void Setup(CharacterInventoryItemDto item)
    {
        base.Setup(item);
        _supportThumb.Setup(item.Thumbnail);
    }
}
