namespace Ostra.InGame.View;

/// <summary>
/// The beam from a fire piece to a piece that it hits. The beam stretches to its target, stays for a moment and disappears,
/// at the latest with the fire piece. This class also shows the light that flies from a piece to a courier's skill gauge.
/// </summary>
public sealed class PieceFireTrailEffectView : PieceEffectView
{
    float _moveStartDelay = .5f, _moveEndWait = .5f, _moveDuration = .11f, _randomRange = .5f;
    Ease _moveEase = Ease.InQuad;
    Trail? _trailRenderer;
    PieceModel? _sourcePiece;
    Action? _endAction;

    protected override void ApplyLook(PieceType type, PieceColor color)
    {
        base.ApplyLook(type, color);
        if (_trailRenderer is not { } trail) return;
        trail.Start = GetPieceColor(color);
        trail.End = GetPieceColor(color).WithAlpha(0);
    }

    /// <param name="target">The target's position in this effect's parent.</param>
    /// <param name="endAction">Always runs once, when the beam disappears.</param>
    /// <param name="arriveAction">Runs only if the beam arrives.</param>
    public void Play(Vector3 target, Action? endAction, Action? arriveAction, float delay, PieceModel? source)
    {
        _sourcePiece = source;
        _endAction = endAction;
        var from = Place.LocalPosition;
        Place.LocalScale = new(1, 0, 1);
        Place.LocalAngles = new(0, 0, from.AngleTo(target));
        var cells = Vector3.Distance(from, target) / BoardSpace.Cell;
        var duration = RandomFactor(_randomRange) * cells * _moveDuration;
        Node.Scale(new Vector3(1, cells, 1), duration).Ease(_moveEase).Delay(_moveStartDelay + delay).OnEnd(() => arriveAction?.Invoke());
        Node.Destroy(_moveStartDelay + delay + duration + _moveEndWait);
        if (_sourcePiece is { } spark)
            Node.Run(async () =>
            {
                await Wait.Until(() => spark.IsViewRemoved, Node.Life);
                Node.Destroy();
            });
    }

    public void PlayWorldPosition(Vector3 from, Vector3 to, Action? endAction) =>
        this.FlyInWorld(from, to, RandomFactor(_randomRange) * _moveDuration, _moveEase, endAction);

    protected override void OnDestroy()
    {
        var end = _endAction;
        _endAction = null;
        end?.Invoke();
    }
}
