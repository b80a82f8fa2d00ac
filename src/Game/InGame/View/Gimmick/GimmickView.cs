namespace Ostra.InGame.View.Gimmick;

/// <summary>The view of something that belongs to a cell, or to the edge between two.</summary>
public abstract class GimmickView : Component
{
    protected ClipPlayer _animation = null!;
    protected IGimmickModel _gimmick = null!;

    protected static BoardModel Board => BoardModel.Instance;

    public virtual void Setup(IGimmickModel gimmick)
    {
        _gimmick = gimmick;
        Place.LocalPosition = BoardSpace.At(gimmick.X, gimmick.Y);
    }

    /// <summary>Places the view on the edge to the cell below, turned by 90 degrees, or on the edge to the cell on the right.</summary>
    protected void PlaceOnEdge(bool isDown)
    {
        Place.LocalPosition = isDown ? BoardSpace.At(_gimmick.X, _gimmick.Y + .5f) : BoardSpace.At(_gimmick.X + .5f, _gimmick.Y);
        if (isDown) Place.LocalAngles = new(0, 0, 90);
    }

    protected void PlaySpawn() => _animation.Play("Spawn", () => _animation.Play("Idle"));

    protected void PublishDamage() => EventBus.Instance.Publish(new GimmickDamageMessage(_gimmick, Place.Position.Flat()));
}
