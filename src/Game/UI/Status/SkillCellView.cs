namespace Ostra.UI;

/// <summary>What a courier's skill does, how far it is trained, and how many pieces charge it.</summary>
public sealed class SkillCellView : Component
{
    Text _skillName = null!, _currentLevel = null!, _maxLevel = null!, _pieceCount = null!, _skillDesc = null!;

    public void Setup(SkillInfoDto skill)
    {
        (_skillName.Value, _skillDesc.Value) = (skill.Name, skill.Description.Trim());
        (_currentLevel.Value, _maxLevel.Value, _pieceCount.Value) = ($"{skill.Level}", $"{skill.MaxLevel}", $"{skill.ChargeCount}");
    }
}
