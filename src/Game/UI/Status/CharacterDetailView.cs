using System.Text.RegularExpressions;

namespace Ostra.UI;

/// <summary>Shows a courier's picture, power and skill, for example in an announcement, or before the player confirms a choice.</summary>
public sealed partial class CharacterDetailView : Component
{
    /// <summary>From this rarity on, couriers are awakened and have other pictures.</summary>
    const int AwakenedRarity = (int)Rarity.Star4;

    Image _pieceColorType = null!, _charaImage = null!;
    Text _charaName = null!, _skillName = null!, _skillDesc = null!;
    RarityView _rarityView = null!;
    PowerCellView _powerCellView = null!;

    public void Setup(CharacterSummaryDto courier)
    {
        _pieceColorType.Sprite = ResourceLoader.LoadPieceOutlineIcon(courier.PieceColor);
        _charaName.Value = courier.SkinName;
        _rarityView.SetRarity(courier.Rarity);
        _powerCellView.Setup(courier.Power);
        _charaImage.Sprite = courier.Rarity < AwakenedRarity ? ResourceLoader.LoadCharacterRealSprite(courier.UniqId, look: false)
            : ResourceLoader.LoadAwakenedRealSprite(courier.UniqId, courier.Rarity);
        _skillName.Value = courier.SkillName;
        // The description has line breaks for narrow boxes. Keep only those before a new sentence.
        _skillDesc.Value = BrokenSentence().Replace(courier.SkillDescription, " ");
    }

    [GeneratedRegex(@"\n(?=\p{Ll})")]
    private static partial Regex BrokenSentence();
}
