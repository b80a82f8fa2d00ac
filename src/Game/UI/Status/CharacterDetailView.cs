using System.Text.RegularExpressions;

namespace Ostra.UI;

/// <summary>One courier on a sheet of paper, for whoever is choosing between several.</summary>
public sealed partial class CharacterDetailView : Component
{
    /// <summary>From here on couriers are awakened, and look it.</summary>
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
        // Its lines are broken for narrow places; only a new sentence begins a new one here.
        _skillDesc.Value = BrokenSentence().Replace(courier.SkillDescription, " ");
    }

    [GeneratedRegex(@"\n(?=\p{Ll})")]
    private static partial Regex BrokenSentence();
}
