using Ostra.InGame.View.Piece;

namespace Ostra.InGame.View;

/// <summary>The boss of a Big Job, whom several teams fight one after the other. Its targets are the pieces that don't hurt it.</summary>
public sealed class RaidBossEnemyUIView : BossEnemyUIViewBase
{
    Node _targetIconObject = null!;
    List<PieceUIView> _targetPieceViews = [];

    protected override void Bind(EnemyModel enemy) => ShowPieces(_targetIconObject, _targetPieceViews, enemy.VoidPieces);

    /// <summary>The next team finds the boss as the last one left it.</summary>
    public void RestoreHp(long hp)
    {
        ShowHp(hp);
        ShowTurnEnd(hp);
    }
}
