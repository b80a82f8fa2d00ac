using Shared.Audio;

namespace Ostra.OutGame.SkillDeck;

/// <summary>A part that may just have gained a level.</summary>
public sealed class UpgradeThumbPartView : Component
{
    const string LevelUp = "Show_01";

    [States(LevelUp)]
    ClipPlayer _statusAnimation = null!;
    SkillDeckThumbView _thumbView = null!;
    Text _currentLevel = null!, _maxLevel = null!;
    Image _levelBar = null!;

    public void Setup(SkillDeckPartCellData cell)
    {
        _thumbView.Setup(cell.Thumbnail);
        _currentLevel.Value = $"{cell.Part.Level}";
        _maxLevel.Value = $"/ {cell.Part.LevelLimit}";
        _levelBar.Fill = (float)cell.Part.Level / cell.Part.LevelLimit;
    }

    public void PlayLevelUp()
    {
        _statusAnimation.Play(LevelUp);
        AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Se.LevelUp, SoundCatalogue.Se.Lvup, false);
    }
}
