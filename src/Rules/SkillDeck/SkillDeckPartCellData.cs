/*
 * Wraps a part for display and builds its thumbnail on each read, so that a level-up shows.
 */
namespace Ostra;

/// <summary>A motorcycle part in a list.</summary>
public sealed record SkillDeckPartCellData(SkillDeckPart Part)
{
    public ThumbnailDto Thumbnail => new()
    {
        ItemType = Part.ItemType, ItemId = Part.PartsId, BackgroundRarity = (int)Part.Rarity,
        Growth = new() { Level = Part.Level, Rarity = (int)Part.Rarity },
    };
}
