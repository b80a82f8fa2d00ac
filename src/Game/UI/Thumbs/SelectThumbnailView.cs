namespace Ostra.UI;

/// <summary>A candidate in a list from which one is picked.</summary>
public interface ISelectThumbnail
{
    CommonButton Button { get; }
    void Setup(CharacterInventoryItemDto item);
    void ShowSelect();
    void ResetSelected();
    void SetButtonEnabled(bool isEnabled);
}

/// <summary>What all candidates show: the mark of the chosen one, the deck that they are in, and paleness when they can't be picked.</summary>
public abstract class SelectThumbnailView : Component, ISelectThumbnail
{
    const float PaleAlpha = .6f;

    CanvasGroup _canvasGroup = null!;
    Node _selectObject = null!, _normalDeckTag = null!;
    Node? _raidDeck01Tag, _raidDeck02Tag, _raidDeck03Tag;

    public abstract CommonButton Button { get; }

    public virtual void Setup(CharacterInventoryItemDto item)
    {
        _normalDeckTag.Active = !item.DeckFlag && item.DeckId != 0;
        foreach (var (tag, deck) in (ReadOnlySpan<(Node?, int)>)[(_raidDeck01Tag, 1), (_raidDeck02Tag, 2), (_raidDeck03Tag, 3)])
            if (tag is not null) tag.Active = item.DeckFlag && item.DeckId == deck;
        _canvasGroup.Alpha = item.IsEnabled ? 1 : PaleAlpha;
    }

    public void ShowSelect() => _selectObject.Active = true;
    public void ResetSelected() => _selectObject.Active = false;
    public void SetButtonEnabled(bool isEnabled) => Button.SetEnabled(isEnabled);
}

public sealed class SelectCharaThumbnailView : SelectThumbnailView
{
    CharaThumbView _charaThumb = null!;
    Node _availableAwakeningTag = null!;

    public override CommonButton Button => _charaThumb.Button;

    public override void Setup(CharacterInventoryItemDto item)
    {
        base.Setup(item);
        _charaThumb.SetupPlayerCharacter(item.Thumbnail);
        _availableAwakeningTag.Active = item is { ShowAwakeningBadge: true, CanAwaken: true };
    }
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
