namespace Ostra.InGame;

/// <summary>A piece as gimmicks, statuses and other pieces see it.</summary>
public interface IPieceModel
{
    PieceColor Color { get; }
    PieceType Type { get; }
    PieceState State { get; }
    int Id { get; }
    /// <summary>A hole in the board: it fills a cell without being a piece.</summary>
    bool IsEmpty { get; }
    ReadOnlyReactiveProperty<BoardCell> Position { get; }
    BoardCell Cell { get; }
    IPieceModel? DeletedBy { get; }
    IReadOnlyList<HitRecord> Hits { get; }
    /// <summary>The pieces that this piece hits when it fires.</summary>
    IReadOnlyList<IPieceModel> Targets { get; }

    void SetPosition(BoardCell cell);
    void SetState(PieceState state);
    bool CanMove { get; }
    /// <summary>Stands on the exit that clovers leave through.</summary>
    bool IsOnRemoveCell { get; }
    void AddStatus(IPieceStatusModel status);
    /// <summary>The cells that this piece has reached in this pass; none for one that didn't fire.</summary>
    IReadOnlyList<BoardCell> ReachedCells { get; }
    bool TryDelete(bool force);
    /// <summary>Leaves the board without effect.</summary>
    void Vanish();
}
