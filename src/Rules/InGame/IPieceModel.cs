namespace Ostra.InGame;

/// <summary>A piece as gimmicks, statuses and other pieces see it.</summary>
public interface IPieceModel
{
    PieceColor Color { get; }
    PieceType Type { get; }
    PieceState State { get; }
    int Id { get; }
    /// <summary>Whether this is only a placeholder for a hole in the board.</summary>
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
    /// <summary>Whether this is a fall piece that has reached an exit.</summary>
    bool IsOnRemoveCell { get; }
    void AddStatus(IPieceStatusModel status);
    /// <summary>The cells that this piece's effect has reached in this pass; empty if it had none.</summary>
    IReadOnlyList<BoardCell> ReachedCells { get; }
    bool TryDelete(bool force);
    /// <summary>Removes the piece from the board without setting off its effect.</summary>
    void Vanish();
}
