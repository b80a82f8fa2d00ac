namespace Ostra.InGame.View;

/// <summary>A picture that flies from a piece to a counter.</summary>
public sealed class PieceMoveEffectView : PieceEffectView
{
    /// <summary>A speed in units per second, despite its name. Only <see cref="PlayWorldPosition"/> takes it as seconds per unit.</summary>
    float _moveDuration = .09f;
    float _randomRange = .25f, _rotationSpeed = 1000;
    Ease _moveEase = Ease.InQuad;
    Trail? _trailRenderer;

    protected override void ApplyLook(PieceType type, PieceColor color)
    {
        base.ApplyLook(type, color);
        if (_trailRenderer is not { } trail) return;
        trail.Start = GetPieceColor(color);
        trail.End = GetPieceColor(color).WithAlpha(0);
    }

    public void Play(Vector3 target, Action? endAction = null)
    {
        var duration = RandomFactor(_randomRange) * Vector3.Distance(Place.LocalPosition, target) / _moveDuration;
        Node.Move(target, duration).Ease(_moveEase).OnEnd(() => Finish(endAction));
    }

    /// <summary>Shrinks and spins a collected piece, on a curve to its counter in the world.</summary>
    public void PlayPieceCollectAnimation(Vector3 target, Action? endAction = null)
    {
        var from = Place.Position;
        var duration = RandomFactor(_randomRange) * Vector3.Distance(from, target) / _moveDuration;
        Node.Scale(.35f, duration);
        Node.Rotate(new Vector3(0, 0, _rotationSpeed * duration), duration, fullTurns: true).Ease(Ease.Linear);
        var aside = new Vector3(target.X - .2f * (target.X - from.X), target.Y + .2f, target.Z);
        Vector3 Local(Vector3 world) => Node.Parent is { } parent ? parent.Place.ToLocal(world) : world;
        Node.Path([Local(aside), Local(target)], duration).Ease(_moveEase).OnEnd(() => Finish(endAction));
    }

    public void PlayWorldPosition(Vector3 from, Vector3 to, Action? endAction) =>
        this.FlyInWorld(from, to, RandomFactor(_randomRange) * _moveDuration, _moveEase, endAction);

    void Finish(Action? endAction)
    {
        Node.Destroy();
        endAction?.Invoke();
    }
}
