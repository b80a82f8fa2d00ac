namespace Ostra.InGame.View.Piece;

/// <summary>What holds a piece lies over it.</summary>
public abstract class PieceStatusView : Component
{
    protected List<Picture> _spriteRenderers = [];
    protected ClipPlayer _animation = null!;

    public IPieceStatusModel PieceStatusModel { get; private set; } = null!;
    /// <summary>A piece that goes over a rail's end takes what holds it along, and is another one then.</summary>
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
