/*
 * Shows an enemy's state as a snapshot taken in Setup; nothing here subscribes to later changes.
 * The layout depends on the kind of enemy: a boss gets its weak and void pieces, any other enemy
 * its remaining targets. Skills and effects go to the same views that the courier's popup uses,
 * and TargetPieceThumbnailView draws the pieces for both layouts.
 */
namespace Ostra.InGame.UI;

/// <summary>Everything about one enemy, as it is at this moment.</summary>
public sealed class InGameEnemyStatusPopup : BasePopup
{
    CommonTextButton _closeButton = null!;
    Text _charaName = null!, _bossHpText = null!;
    Node _typeIcon = null!, _targetPieceArea = null!, _weakVoidPieceArea = null!;
    Image _thumbnail = null!;
    SkillDetailCellView _skillDetailView = null!, _passiveSkillDetailView = null!;
    StatusListView _statusListView = null!;
    List<TargetPieceThumbnailView> _targetPieces = [];
    BossWeakVoidView _bossWeakVoidView = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(EnemyModel enemy)
    {
        _charaName.Value = enemy.Name;
        if (ResourceLoader.LoadCharacterThumbSprite(enemy.CharacterUniqId, "default") is { } face) _thumbnail.Sprite = face;
        // The icon asks for a main boss, while the areas below go by IsBoss, so the two tests are
        // not interchangeable.
        _typeIcon.Active = enemy.Kind.IsMainBoss();
        _weakVoidPieceArea.Active = enemy.IsBoss;
        _targetPieceArea.Active = !enemy.IsBoss;
        _bossHpText.Value = $"{enemy.Hp.CurrentValue:N0} / {enemy.MaxHp:N0}";
        if (enemy.IsBoss) _bossWeakVoidView.Setup(enemy.WeakPieces, enemy.VoidPieces);
        _targetPieces.Fill(enemy.Targets, (view, target) =>
            view.Setup(new(target.Color, target.Type), target.GimmickType, target.PieceStatusType, target.Remaining.CurrentValue));
        _skillDetailView.Setup(enemy.Skill.Name, enemy.Skill.Description);
        // An empty name hides the whole cell, which covers an enemy without a passive skill.
        _passiveSkillDetailView.Setup(enemy.PassiveSkill.Name, enemy.PassiveSkill.Description);
        // Board effects belong to the whole board, so they are narrowed to this enemy by its
        // index.
        _statusListView.Setup(enemy.Buffs, BoardModel.Instance.BoardEffects.Effects.Where(effect => effect.EnemyIndex == enemy.Index));
        _closeButton.Setup(PopupTexts.Close, "");
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>The pieces that hurt a boss more, and those that don't at all.</summary>
public sealed class BossWeakVoidView : Component
{
    List<TargetPieceThumbnailView> _weakPieces = [], _voidPieces = [];
    Node _weakLabel = null!, _voidLabel = null!;

    /// <summary>
    /// A label is hidden along with its empty list, so no heading stands alone.
    /// </summary>
    public void Setup(IReadOnlyList<PieceData> weak, IReadOnlyList<PieceData> none)
    {
        _weakLabel.Active = weak.Count > 0;
        _voidLabel.Active = none.Count > 0;
        _weakPieces.Fill(weak, (view, piece) => view.Setup(piece));
        _voidPieces.Fill(none, (view, piece) => view.Setup(piece));
    }
}

public sealed class TargetPieceThumbnailView : Component
{
    Image _thumbnail = null!;
    /// <summary>
    /// Null in layouts that have no number.
    /// </summary>
    Text? _count;

    public void Setup(PieceData piece, GimmickType gimmick = GimmickType.None, PieceStatusType status = PieceStatusType.None, int count = 0)
    {
        _thumbnail.Sprite = ResourceLoader.LoadPieceThumbSprite(piece, gimmick, status);
        // This also skips the dimming. The boss's weak and void pieces are set up without a count,
        // so with a text they would show 0 and be half transparent.
        if (_count is null) return;
        // Counts below zero show as 0. A count of 3 is drawn at full opacity, and 0 or less at
        // half.
        _count.Value = Math.Max(0, count).ToString();
        _thumbnail.Color = Color.White.WithAlpha(count < 1 ? .5f : 1);
    }
}
