/*
 * Leaves only the streak in the piece's own colour active, then flies the node to the target at
 * constant speed and destroys it on arrival, so an instance plays once.
 */
namespace Ostra.InGame.View;

/// <summary>A streak from a merged piece to the special piece that it becomes part of.</summary>
public sealed class PieceTrailEffectView : PieceEffectView
{
    Node? _blueObject, _greenObject, _purpleObject, _redObject, _yellowObject;
    float _moveDuration = .25f;

    /// <summary>
    /// Unassigned streaks are skipped, and PieceColor.None matches none of the five, so it turns
    /// them off.
    /// </summary>
    protected override void ApplyLook(PieceType type, PieceColor color)
    {
        Show(_blueObject, PieceColor.Blue);
        Show(_greenObject, PieceColor.Green);
        Show(_purpleObject, PieceColor.Purple);
        Show(_redObject, PieceColor.Red);
        Show(_yellowObject, PieceColor.Yellow);

        void Show(Node? streak, PieceColor own)
        {
            if (streak.IsAlive()) streak.Active = own == color;
        }
    }

    public void Play(Vector3 target) => Node.Move(target, _moveDuration).Ease(Ease.Linear).OnEnd(Node.Destroy);
}
