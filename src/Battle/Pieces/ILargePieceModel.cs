namespace Ostra.InGame;

/// <summary>A piece of 2 by 2 cells. The board's grid holds its four <see cref="Parts"/>, which pass everything on to it.</summary>
public interface ILargePieceModel
{
    int Id { get; }
    PieceColor Color { get; }
    PieceType Type { get; }
    PieceState State { get; }
    /// <summary>The upper left cell.</summary>
    BoardCell Cell { get; }
    /// <summary>Whether the large piece's strength was used up by the removal of a piece beside it, not by a direct hit.</summary>
    bool IsTriggered { get; }
    bool IsWaitingEffect { get; }
    IPieceModel? DeletedBy { get; }
    int DeleteDelay { get; }
    ReadOnlyReactiveProperty<bool> IsFocused { get; }
    Observable<HitKind> Deleted { get; }
    /// <summary>The cells (x, y), (x + 1, y), (x, y + 1) and (x + 1, y + 1).</summary>
    IReadOnlyList<PieceModel> Parts { get; }
    /// <summary>Whether the piece's strength is used up.</summary>
    bool CanDelete { get; }

    void ResetPass();
    void AddHit(IPieceModel? source, int delay);
    void OnPieceDeleted(IPieceModel source);
    void MarkViewRemoved();
    void SetWaitingEffect(bool isWaiting);
    bool CanStartKill { get; }
    void FinishDelete();
}
