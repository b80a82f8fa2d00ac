namespace Ostra.InGame.View.Piece;

/// <summary>A piece of 2 by 2 cells, placed by its upper left one. It never moves and can't be touched.</summary>
public abstract class LargePieceView : Component
{
    protected List<Picture> _spriteRenderers = [];
    protected ClipPlayer _anim = null!;
    protected Node? _imageTransform;
    readonly Subject<LargePieceView> _onDelete = new();

    protected static BoardModel Board => BoardModel.Instance;

    public ILargePieceModel Piece { get; private set; } = null!;
    public bool IsDeleted { get; private set; }
    public Observable<LargePieceView> OnDelete => _onDelete;

    public virtual void Setup(ILargePieceModel piece)
    {
        Piece = piece;
        Place.LocalPosition = BoardSpace.At(piece.Cell);
        piece.Deleted.Take(1).Subscribe(_ => Node.Run(PlayDeleteAsync)).AddTo(this);
        if (!Board.IsMoveBonusSkipped) PlaySpawn();
        piece.IsFocused.Subscribe(focused => Node.SetLayer(focused ? PieceView.FocusLayer : PieceView.NormalLayer)).AddTo(this);
    }

    protected abstract void PlaySpawn();
    protected abstract Task PlayDeleteAsync();

    /// <inheritdoc cref="PieceView.WaitBeforeDeleteAsync"/>
    protected async Task WaitBeforeDeleteAsync()
    {
        await Wait.Seconds(MathF.Max(0, .1f * Piece.DeleteDelay), Node.Life);
        while (Piece.IsWaitingEffect) await Wait.Frame(Node.Life);
        while (!Piece.CanStartKill) await Wait.Frame(Node.Life);
        if (Piece.DeletedBy is { } source) EventBus.Instance.Publish(new LargePieceDeleteFinishedMessage(source));
    }

    protected virtual void CompleteDelete()
    {
        if (IsDeleted) return;
        Piece.MarkViewRemoved();
        EventBus.Instance.Publish(new LargePieceDestroyedMessage(Piece, Place.Position.Flat()));
        IsDeleted = true;
        _onDelete.OnNext(this);
        Node.Destroy();
    }
}
