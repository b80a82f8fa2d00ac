namespace Ostra;

/// <summary>One place of a deck while it is edited: a courier and up to three cards. Id 0 stands for nobody.</summary>
public sealed class DeckSlotDto
{
    public int DeckId { get; set; }
    /// <summary>From 1; the first leads.</summary>
    public int SlotNumber { get; set; }
    public string CharacterName { get; set; } = "";
    /// <summary>Of the courier and the cards that it can use.</summary>
    public int Power { get; set; }
    public ThumbnailDto Character { get; set; } = new() { ItemType = ItemType.Character };
    public ThumbnailDto Card1 { get; set; } = new() { ItemType = ItemType.SupportCard };
    public bool Card1Unlocked { get; set; }
    public ThumbnailDto Card2 { get; set; } = new() { ItemType = ItemType.SupportCard };
    public bool Card2Unlocked { get; set; }
    public ThumbnailDto Card3 { get; set; } = new() { ItemType = ItemType.SupportCard };
    public bool Card3Unlocked { get; set; }
}
