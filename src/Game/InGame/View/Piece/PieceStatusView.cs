namespace Ostra.InGame.View.Piece;

/// <summary>The view of a status that holds a piece in place, such as a chain. It lies over the piece.</summary>
public abstract class PieceStatusView : Component
{
    protected List<Picture> _spriteRenderers = [];
    protected ClipPlayer _animation = null!;

    public IPieceStatusModel PieceStatusModel { get; private set; } = null!;
    /// <summary>
    /// The piece that this view belongs to. The status itself can pass on to another
    /// one: when a piece leaves the end of a rail, a copy takes its statuses along.
    /// </summary>
    protected PieceModel Owner { get; private set; } = null!;

    public virtual void Setup(IPieceStatusModel status, PieceModel owner) => (PieceStatusModel, Owner) = (status, owner);

    public virtual void Spawn()
    {
        Refresh(withEffect: false);
        PlayThenIdle("Spawn");
    }

    protected virtual void Refresh(bool withEffect) => ShowSprite();

    protected virtual Sprite? GetSprite() => null;

    protected void ShowSprite()
    {
        if (GetSprite() is not { } sprite) return;
        foreach (var picture in _spriteRenderers) picture.Sprite = sprite;
    }

    protected void PlayThenIdle(string state) => _animation.Play(state, () => _animation.Play("Idle"));

    public void SetLayer(int layer) => Node.SetLayer(layer);
}
