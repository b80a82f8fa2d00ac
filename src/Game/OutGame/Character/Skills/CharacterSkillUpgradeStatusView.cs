namespace Ostra.OutGame.Character;

/// <summary>The courier whose skill is raised, with all levels of that skill.</summary>
public sealed class CharacterSkillUpgradeStatusView : Component
{
    CommonButton _detailButton = null!;
    Image _pieceColorType = null!, _background = null!;
    Text _charaName = null!;
    SkillLevelEffectListView _skillLevelEffectListView = null!;
    UpgradeThumbCharaView _upgradeThumbCharaView = null!;
    SkillLevelDetailDto? _skill;
    int _uniqId, _currentLevel, _celebratedLevel;

    public void Setup()
    {
        _detailButton.WhenTapped(() => AppServices.PopupProvider.Provide<SkillLevelDetailPopup>().Setup(_skill!));
    }

    public void Show(int uniqId, PieceColor color, string name, SkillLevelDetailDto skill)
    {
        _skill = skill;
        // After an upgrade the levels are sent again, while the new one is still being animated.
        if (uniqId == _uniqId && skill.Skill.Level == _celebratedLevel) return;
        Node.Active = true;
        _uniqId = uniqId;
        _currentLevel = skill.Skill.Level;
        _celebratedLevel = 0;
        _pieceColorType.Sprite = ResourceLoader.LoadPieceOutlineIcon(color);
        _background.Sprite = CourierColors.Background(color) ?? _background.Sprite;
        _charaName.Value = name;
        _skillLevelEffectListView.Setup(skill);
        _upgradeThumbCharaView.Show(uniqId);
    }

    public void Preview(int level)
    {
        _celebratedLevel = 0;
        _skillLevelEffectListView.Preview(_currentLevel, level);
    }

    public void FixSkillLevel(int level)
    {
        _skillLevelEffectListView.Acquire(_currentLevel, level);
        _currentLevel = _celebratedLevel = level;
        Node.Run(_upgradeThumbCharaView.PlaySkillUp);
    }
}
