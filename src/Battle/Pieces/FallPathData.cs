namespace Ostra.InGame;

/// <summary>One step in the fall of a piece. The board creates all steps at once; the views play them, and mark which have begun and finished.</summary>
public sealed class FallPathData(int pieceId, FallDirection direction, BoardCell cell)
{
    static int _nextId = 1;

    public int Id { get; } = _nextId++;
    public int PieceId => pieceId;
    public FallDirection Direction => direction;
    /// <summary>The cell that the step reaches.</summary>
    public BoardCell Cell => cell;
    /// <summary>The step that must have begun before this one may; 0 for none.</summary>
    public int ConditionId { get; set; }
    public bool IsStarted { get; set; }
    public bool IsFinished { get; set; }
}
