using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>A courier's skill, and how many pieces charge it at each level.</summary>
public sealed class SkillLevelDetailPopup : ClosePopup
{
    SkillCellView _skillCellView = null!;
    SkillLevelCellView[] _skillLevelCellViewList = [];

    public void Setup(SkillLevelDetailDto skill)
    {
        _closeButton.Setup(SoundCatalogue.Se.Close);
        _skillCellView.Setup(skill.Skill);
        SkillLevelCellView.ShowAll(_skillLevelCellViewList, skill);
        Setup(useDefaultButtonSE: true);
    }
}
