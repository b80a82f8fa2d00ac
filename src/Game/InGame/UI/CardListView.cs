/*
 * Fills a scroll area with one row for each equipped card, made from a template, or shows a text
 * if there are none.
 */
namespace Ostra.InGame.UI;

/// <summary>The keepsakes that a courier carries.</summary>
public sealed class CardListView : Component
{
    ScrollArea _scrollRect = null!;
    Text _nothingText = null!;

    public void Setup(IReadOnlyList<EquippedCard> cards)
    {
        _nothingText.Node.Active = cards.Count == 0;
        // Rows are added without clearing earlier ones, so a second Setup would append to the
        // first.
        foreach (var card in cards)
            ResourceLoader.LoadTemplate("Prefab/Popup/SupportCardCell")?.Create<CardListItemView>(_scrollRect.Content.Node)?.Setup(card);
    }
}

public sealed class CardListItemView : Component
{
    SupportThumbView _supportThumbView = null!;
    Text _nameText = null!, _descriptionText = null!;

    public void Setup(EquippedCard card)
    {
        _supportThumbView.Setup(SupportCardAPI.ThumbnailOf(card.Card));
        _nameText.Value = card.Card.CardName;
        // A card without an effect gets a blank description.
        _descriptionText.Value = card.Effect?.Description ?? "";
    }
}
