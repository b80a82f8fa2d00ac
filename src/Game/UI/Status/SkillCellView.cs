using Ostra.InGame.View;

namespace Ostra.UI;

/// <summary>What a courier's skill does, how far it is trained, and how many pieces charge it.</summary>
public sealed class SkillCellView : Component
{
    Text _skillName = null!, _currentLevel = null!, _maxLevel = null!, _pieceCount = null!, _skillDesc = null!;

    /// <summary>
    /// The courier's face, in the medal of the skill piece. Small cells have no room for it. These fields are arrays because
    /// an array stays empty if the template leaves it out, while a single Image would be set to the one on this node.
    /// </summary>
    Image[] _face = [];
    ColorImage[] _medal = [];

    public void Setup(SkillInfoDto skill)
    {
        _skillName.Value = skill.Name;
        _skillDesc.Value = skill.Description.Trim();
        _currentLevel.Value = $"{skill.Level}";
        _maxLevel.Value = $"{skill.MaxLevel}";
        _pieceCount.Value = $"{skill.ChargeCount}";
    }

    public void ShowCourier(int uniqId, PieceColor color)
    {
        foreach (var face in _face) face.Sprite = ResourceLoader.LoadCharacterCostumeThumb128(uniqId);
        foreach (var part in _medal) part.Show(color);
    }
}
