/*
 * Fills the screen for one courier from an AwakeningCharacterStatus. Setup hands each value to the
 * part that shows it, and ShowExp can refresh the gauge alone. Upgrade screens reach the level,
 * experience and power parts through the properties and animate them directly, so a later Setup
 * overwrites what they show.
 */
namespace Ostra.UI;

/// <summary>All values of one courier. Upgrade screens animate its parts.</summary>
public sealed class CharacterStatusView : Component
{
    const int ExpDigits = 6;

    Image _pieceColorType = null!;
    Text _charaName = null!;
    RarityView _rarityView = null!;
    LevelView _levelView = null!;
    ExpView _expView = null!;
    PowerCellView _powerCellView = null!;

    /// <summary>Null on upgrade screens.</summary>
    SkillCellView? _skillCellView;

    public LevelView LevelView => _levelView;
    public ExpView ExpView => _expView;
    public PowerCellView PowerCellView => _powerCellView;

    public void Setup(AwakeningCharacterStatus status)
    {
        _pieceColorType.Sprite = ResourceLoader.LoadPieceOutlineIcon(status.PieceColor);
        _charaName.Value = status.SkinName;
        _rarityView.SetRarity(status.Rarity);
        _levelView.Setup(status.Level, status.MaxLevel, status.LimitBreakCount);
        ShowExp(status);
        _powerCellView.Setup(status.Power);
        _skillCellView?.Setup(status.Skill);
        _skillCellView?.ShowCourier(status.UniqId, status.PieceColor);
    }

    /// <summary>
    /// The gauge runs from NeedExp to NextLevelExp: with 100, 300 and an Exp of 150 it is a quarter
    /// full, and 150 is shown as missing.
    /// </summary>
    public void ShowExp(AwakeningCharacterStatus status) =>
        _expView.Setup(status.Exp, status.NeedExp, status.NextLevelExp, status.Level == status.MaxLevel, ExpDigits);
}
