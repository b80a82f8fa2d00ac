using Ostra.UI;
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>A courier's skill, and how many pieces charge it at each level.</summary>
public sealed class SkillLevelDetailPopup : BasePopup
{
    SkillCellView _skillCellView = null!;
    SkillLevelCellView[] _skillLevelCellViewList = [];
    CommonTextButton _closeButton = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(SkillLevelDetailDto skill)
    {
        _closeButton.Setup("", SoundCatalogue.Se.Close);
        _skillCellView.Setup(skill.Skill);
        foreach (var (i, cell) in _skillLevelCellViewList.Index())
        {
            cell.Node.Active = i < skill.LevelEffects.Count;
            if (!cell.Node.Active) continue;
            var effect = skill.LevelEffects[i];
            cell.Setup(effect.Level, effect.Value, skill.Skill.Level >= effect.Level);
            cell.PlayCurrentStatus();
        }
        Setup(useDefaultButtonSE: false);
    }
}
