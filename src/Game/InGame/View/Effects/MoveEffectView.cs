namespace Ostra.InGame.View;

/// <summary>A shot that flies from one place in the world to another, for example from a piece to a boss's gauge.</summary>
public sealed class MoveEffectView : Component
{
    Picture _spriteRenderer = null!;
    /// <summary>A speed in units per second, despite its name.</summary>
    float _moveDuration = .11f;
    float _randomRange = .5f;
    Ease _moveEase = Ease.InQuad;

    public void Setup(Vector3 localPosition, PieceColor color)
    {
        var path = color == PieceColor.None ? InGameAssetPaths.Sprites.Effects.PinkShot
            : string.Format(InGameAssetPaths.Sprites.Effects.Shot, color.ToString().ToLowerInvariant());
        if (AppServices.ResourceProvider?.LoadOnScene<Sprite>(path, Engine.Scenes.Active.Name) is { } sprite)
            _spriteRenderer.Sprite = sprite;
        Place.LocalPosition = localPosition;
    }

    /// <summary>Flies in a straight line, on the plane of the board.</summary>
    public void PlayWorldPosition(Vector3 from, Vector3 to, Action? onEnd = null)
    {
        Place.Position = new(from.X, from.Y, 0);
        Place.LocalPosition = Place.LocalPosition with { Z = 0 };
        Node.MoveWorld(to with { Z = 0 }, RandomFactor * Vector2.Distance(from.Flat(), to.Flat()) / _moveDuration).Ease(_moveEase)
            .OnEnd(() => Finish(onEnd));
    }

    /// <summary>Flies in a curve that bends near its start.</summary>
    public void PlayCurves(Vector3 from, Vector3 to, Action? onEnd = null) =>
        Fly(from, new(from.X + (to.X - from.X) * .2f, from.Y + .2f, from.Z), to, FlightTime(from, to), Ease.OutQuad, onEnd);

    /// <summary>Flies in a curve that bends near its end.</summary>
    public void PlayCurvesReverse(Vector3 from, Vector3 to, Action? onEnd = null, float speedRate = 1) =>
        Fly(from, new(to.X - (to.X - from.X) * .2f, to.Y + .2f, to.Z), to, FlightTime(from, to) / speedRate, Ease.OutQuad, onEnd);

    /// <summary>
    /// Flies in a curve through a random point near .3 × (from + to). That point depends on the world's origin, and is rarely in the middle.
    /// </summary>
    public void PlayMiddleCurves(Vector3 from, Vector3 to, Action? onEnd = null, float speed = 0)
    {
        var seconds = RandomFactor * Vector3.Distance(from, to) / (MathF.Abs(speed) < 1e-5f ? _moveDuration : speed);
        var aside = new Vector3((from.X + to.X) * .3f + Dice.Effects.Range(-.2f, .2f),
            (from.Y + to.Y) * .3f + Dice.Effects.Range(-.2f, .2f), from.Z);
        Fly(from, aside, to, seconds, Ease.Linear, onEnd);
    }

    float RandomFactor => Dice.Effects.Range(1 - _randomRange, 1 + _randomRange);
    float FlightTime(Vector3 from, Vector3 to) => RandomFactor * Vector3.Distance(from, to) / _moveDuration;

    void Fly(Vector3 from, Vector3 aside, Vector3 to, float seconds, Ease scaleEase, Action? onEnd)
    {
        Place.Position = from;
        var isFalling = from.Y > to.Y;
        Place.LocalScale = new(isFalling ? .5f : 1);
        Node.Scale(isFalling ? 1 : .5f, seconds).Ease(scaleEase);
        Vector3 Local(Vector3 world) => Node.Parent is { } parent ? parent.Place.ToLocal(world) : world;
        Node.Path([Local(aside), Local(to)], seconds).Ease(_moveEase).OnEnd(() => Finish(onEnd));
    }

    void Finish(Action? onEnd)
    {
        Node.Destroy();
        onEnd?.Invoke();
    }
}
