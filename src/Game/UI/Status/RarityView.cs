/*
 * Switches on the first stars of a row: 3 lights places 0 to 2, 0 lights none, and a number beyond
 * the row's length lights them all.
 */
namespace Ostra.UI;

/// <summary>A row of stars.</summary>
public sealed class RarityView : Component
{
    Node[] _rarityStars = [];

    public void SetRarity(Rarity rarity) => SetRarity((int)rarity);
    public void SetRarity(SupportCardRarity rarity) => SetRarity((int)rarity);

    public void SetRarity(int stars)
    {
        for (var i = 0; i < _rarityStars.Length; i++) _rarityStars[i].Active = i < stars;
    }
}
