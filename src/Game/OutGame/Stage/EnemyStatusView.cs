/*
 * Fills one panel from a StageEnemyDto: name, picture, hit points, piece lists and two skills.
 * Setup also switches off the areas for which the enemy has no data, so the same layout serves
 * plain enemies and bosses.
 */
using Ostra.InGame;
using Ostra.InGame.UI;

namespace Ostra.OutGame.Stage;

/// <summary>
/// Shows an enemy with the pieces that have to be collected to beat it, or a boss with
/// its hit points, the pieces that it is weak against, and those that don't hurt it.
/// </summary>
public sealed class EnemyStatusView : Component
{
    Text _charaName = null!, _bossHpText = null!;
    SkillDetailCellView _skillDetailView = null!, _passiveSkillDetailView = null!;
    Image _thumbnail = null!;
    Node _typeIcon = null!, _bossHp = null!, _targetPieceArea = null!, _weakVoidPieceArea = null!, _line = null!, _skillArea = null!;
    EnemyStatusPieceView[] _targetPieces = [], _weakPieces = [], _voidPieces = [];

    public void Setup(StageEnemyDto enemy)
    {
        _charaName.Value = enemy.Character?.SkinName ?? "";
        // Without a character or a picture for it, the thumbnail keeps the sprite it already has.
        if (enemy.Character is { } character && ResourceLoader.LoadCharacterThumbSprite(character.UniqId, "default") is { } picture)
            _thumbnail.Sprite = picture;
        _typeIcon.Active = enemy.EnemyKind.IsMainBoss();
        // Both conditions count: a boss with 0 hit points gets no hit point display.
        _bossHp.Active = enemy is { IsBoss: true, Hp: > 0 };
        _bossHpText.Value = $"{enemy.Hp:#,0}";

        _targetPieceArea.Active = enemy.TargetPieces.Count > 0;
        _targetPieces.Fill(enemy.TargetPieces, (view, piece) =>
        {
            view.SetImage(piece);
            view.SetCount(piece.Count);
        });
        _weakVoidPieceArea.Active = enemy.WeakPieces.Count + enemy.TrapPieces.Count > 0;
        // The line separates weak pieces from trap pieces, so it needs at least one of each.
        _line.Active = enemy.WeakPieces.Count > 0 && enemy.TrapPieces.Count > 0;
        _weakPieces.Fill(enemy.WeakPieces, (view, piece) => view.SetImage(piece));
        _voidPieces.Fill(enemy.TrapPieces, (view, piece) => view.SetImage(piece));

        _skillDetailView.Setup(enemy.SkillA.Name ?? "", enemy.SkillA.Description ?? "");
        _passiveSkillDetailView.Setup(enemy.SkillB.Name ?? "", enemy.SkillB.Description ?? "");
        // Reads the state in which the two Setup calls above left their nodes, so it has to come
        // after them.
        _skillArea.Active = _skillDetailView.Node.Active || _passiveSkillDetailView.Node.Active;
    }
}
