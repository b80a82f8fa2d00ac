namespace Ostra.UI;

/// <summary>A thumbnail with its stars.</summary>
public sealed class ThumbView : Component
{
    Thumb _thumb = null!;
    Node[] _rarityStars = [];

    public void Setup(ItemType itemType, int itemId, int rarity)
    {
        _thumb.Setup(itemType, itemId, ThumbFrames.Of(itemType, rarity));
        var stars = itemType is ItemType.Character or ItemType.SupportCard or ItemType.AnotherCostume or ItemType.Parts ? rarity : 0;
        for (var i = 0; i < _rarityStars.Length; i++) _rarityStars[i].Active = i < stars;
    }
}
