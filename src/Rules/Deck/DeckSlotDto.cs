namespace Ostra;

/// <summary>A slot of a deck as screens show and edit it, with a courier and up to three cards. Id 0 means empty.</summary>
public sealed class DeckSlotDto
{
    public int DeckId { get; set; }
    /// <summary>Counted from 1, which is the leader's slot.</summary>
    public int SlotNumber { get; set; }
    public string CharacterName { get; set; } = "";
    /// <summary>The power of the courier and of the cards that it can use.</summary>
    public int Power { get; set; }
    public ThumbnailDto Character { get; set; } = new() { ItemType = ItemType.Character };
    public ThumbnailDto Card1 { get; set; } = new() { ItemType = ItemType.SupportCard };
    public bool Card1Unlocked { get; set; }
    public ThumbnailDto Card2 { get; set; } = new() { ItemType = ItemType.SupportCard };
    public bool Card2Unlocked { get; set; }
    public ThumbnailDto Card3 { get; set; } = new() { ItemType = ItemType.SupportCard };
    public bool Card3Unlocked { get; set; }
}
