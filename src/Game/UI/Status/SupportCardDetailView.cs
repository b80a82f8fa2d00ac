/*
 * Fills in a keepsake's name, skill text, stars, power and picture from a CharacterSummaryDto, the
 * same record that couriers use, so the name comes from SkinName. DetailSheets creates this view
 * for items of type SupportCard and calls Setup.
 */
namespace Ostra.UI;

/// <summary>The details of one keepsake, where the game presents several.</summary>
public sealed class SupportCardDetailView : Component
{
    Text _cardName = null!, _skillDesc = null!;
    RarityView _rarityView = null!;
    Image _cardImage = null!;
    PowerCellView _powerCellView = null!;

    public void Setup(CharacterSummaryDto card)
    {
        _cardName.Value = card.SkinName;
        _skillDesc.Value = card.SkillDescription;
        _rarityView.SetRarity(card.Rarity);
        _powerCellView.Setup(card.Power);
        _cardImage.Sprite = ResourceLoader.LoadSupportCardImage(card.UniqId);
    }
}
