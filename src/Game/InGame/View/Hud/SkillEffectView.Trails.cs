using Ostra.InGame.View.Piece;

namespace Ostra.InGame.View;

/// <summary>This part: shots that fan out from one place to many.</summary>
public partial class SkillEffectView
{
    const float HitSeconds = .5f;

    PuzzleView _puzzleView = null!;

    protected void FlyTrailsToPositions(Vector3 origin, IReadOnlyList<Vector3> targets, PieceColor color, Action? onComplete = null) =>
        Node.Run(async () =>
        {
            await Task.WhenAll(targets.Select(target => FlyAsync(origin, target, color)));
            onComplete?.Invoke();
        });

    /// <summary>Sends a shot to each piece. When hit, a piece changes to its "Wait" state.</summary>
    protected void FlyTrailsToPieces(Vector3 origin, IReadOnlyList<PieceView> targets, PieceColor color, Action? onComplete = null) =>
        Node.Run(async () =>
        {
            await Task.WhenAll(targets.Select(async piece =>
            {
                await FlyAsync(origin, piece.Place.Position, color);
                if (piece.IsAlive()) piece.SetWaitState();
            }));
            onComplete?.Invoke();
        });

    /// <summary>Sends a shot to each target. The effects of the hits stay until the last one has been seen.</summary>
    protected void FlyTrailsWithHits(Vector3 origin, IReadOnlyList<Vector3> targets, PieceColor color, Action? onComplete = null) =>
        Node.Run(async () =>
        {
            var hits = await Task.WhenAll(targets.Select(async target =>
            {
                await FlyAsync(origin, target, color);
                var hit = ResourceLoader.LoadTemplate(InGameResourcePaths.KillEnemyAttackHit)?.Create(_puzzleView.Node);
                if (hit is not null) hit.Place.Position = target;
                await Wait.RealSeconds(HitSeconds, Node.Life);
                return hit;
            }));
            foreach (var hit in hits) hit?.Destroy();
            onComplete?.Invoke();
        });

    Task FlyAsync(Vector3 origin, Vector3 to, PieceColor color)
    {
        if (ResourceLoader.LoadTemplate(InGameResourcePaths.AttackShot)?.Create<MoveEffectView>(_puzzleView.Node) is not { } shot) return Task.CompletedTask;
        origin.Z = 0;
        to.Z = 0;
        var landed = new TaskCompletionSource();
        shot.Setup(origin, color);
        shot.PlayCurves(origin, to, landed.SetResult);
        return landed.Task;
    }
}
