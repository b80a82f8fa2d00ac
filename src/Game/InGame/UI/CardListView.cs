namespace Ostra.InGame.UI;

/// <summary>The keepsakes that a courier carries.</summary>
public sealed class CardListView : Component
{
    ScrollArea _scrollRect = null!;
    Text _nothingText = null!;

    public void Setup(IReadOnlyList<EquippedCard> cards)
    {
        _nothingText.Node.Active = cards.Count == 0;
        foreach (var card in cards) ResourceLoader.LoadTemplate("Prefab/Popup/SupportCardCell")?.Create<CardListItemView>(_scrollRect.Content.Node)?.Setup(card);
    }
}

public sealed class CardListItemView : Component
{
    Image _thumbnail = null!;
    Text _nameText = null!, _descriptionText = null!, _levelText = null!;

    public void Setup(EquippedCard card)
    {
        if (ResourceLoader.LoadSupportCardThumbSprite(card.Card.UniqId) is { } picture) _thumbnail.Sprite = picture;
        (_nameText.Value, _descriptionText.Value) = (card.Card.CardName, card.Effect?.Description ?? "");
        _levelText.Value = $"Lv.{SupportCardAPI.Get(card.Card.UniqId)?.Level ?? 1}";
    }
}
