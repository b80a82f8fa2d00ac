using Ostra.InGame.View.Piece;

namespace Ostra.InGame.View;

/// <summary>The boss of a Big Job, whom several teams fight one after the other. Its targets are the pieces that don't hurt it.</summary>
public sealed class RaidBossEnemyUIView : BossEnemyUIViewBase
{
    Node _targetIconObject = null!;
    List<PieceUIView> _targetPieceViews = [];

    protected override void Bind(EnemyModel enemy)
    {
        ShowPieces(_targetIconObject, _targetPieceViews, enemy.VoidPieces);
        enemy.HpRecovered.Subscribe(ShowHp).AddTo(this);
        RaidEnemyModel.Instance.BossHpRestored.Subscribe(RestoreHp).AddTo(this);
    }

    /// <summary>The boss comes as the last battle left him.</summary>
    void RestoreHp(long hp)
    {
        ShowHp(hp);
        ShowTurnEnd(hp);
    }
}
