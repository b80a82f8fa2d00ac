using Ostra.InGame.View.Piece;

namespace Ostra.InGame.View;

/// <summary>The hit points of a raid boss, whom several teams fight one after the other. Also shows the pieces that don't hurt the boss.</summary>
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

    /// <summary>Starts with the hit points that earlier battles have left.</summary>
    void RestoreHp(long hp)
    {
        ShowHp(hp);
        ShowTurnEnd(hp);
    }
}
