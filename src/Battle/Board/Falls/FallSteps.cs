namespace Ostra.InGame;

/// <summary>A step with its piece. <see cref="FallPathData"/> only has the piece's id, so that old paths don't keep removed pieces in memory.</summary>
readonly record struct FallStep(PieceModel Piece, FallPathData Data)
{
    public FallStep(PieceModel piece, FallDirection direction, BoardCell cell)
        : this(piece, new FallPathData(piece.Id, direction, cell)) { }

    public BoardCell Cell => Data.Cell;
}

/// <summary>The steps in which the board settles, each with the one that must have begun before it.</summary>
sealed class FallSteps
{
    readonly List<FallPathData> _steps = [];
    readonly List<PieceModel> _pieces = [];
    readonly int[] _lastIdInColumn = new int[BoardConstants.Columns];
    /// <summary>The id of the last slide, for which later steps wait.</summary>
    int _barrier;

    /// <summary>The pieces of a column start one after another, the lowest first. The steps must be passed in that order.</summary>
    public void ChainInColumns(List<FallStep> steps)
    {
        for (var i = 0; i < steps.Count; i++)
        {
            var isFirstOfColumn = i == 0 || steps[i - 1].Cell.X != steps[i].Cell.X;
            Add(steps[i], isFirstOfColumn ? _barrier : steps[i - 1].Data.Id);
        }
    }

    /// <summary>Makes each piece that enters a column wait until the last one there has started.</summary>
    public void ChainToColumnEnds(List<FallStep> steps)
    {
        foreach (var step in steps.OrderBy(step => step.Cell.X).ThenByDescending(step => step.Cell.Y))
        {
            var last = _lastIdInColumn[step.Cell.X];
            Add(step, last > 0 ? last : _barrier);
        }
    }

    public void WaitForAll(FallStep step)
    {
        Add(step, _barrier);
        _barrier = step.Data.Id;
    }

    public void Add(FallStep step, int conditionId = 0)
    {
        step.Data.ConditionId = conditionId;
        _steps.Add(step.Data);
        _pieces.Add(step.Piece);
        // The end of a rail may lead off the board.
        if ((uint)step.Cell.X < BoardConstants.Columns) _lastIdInColumn[step.Cell.X] = Math.Max(_lastIdInColumn[step.Cell.X], step.Data.Id);
    }

    /// <summary>
    /// Where a piece follows another into the same cell, it waits until that one has moved on, not merely begun to arrive.
    /// </summary>
    public void WaitForLaterSteps()
    {
        foreach (var step in _steps)
        {
            var follower = _steps.Find(other => other.ConditionId == step.Id && other.Cell == step.Cell);
            if (follower is null) continue;
            var later = _steps.Find(other => other.PieceId == step.PieceId && other.Id > step.Id);
            if (later is not null) follower.ConditionId = later.Id;
        }
    }

    /// <summary>Gives each moved piece the steps of all pieces, because its view may have to wait for steps of others.</summary>
    public void ApplyFallPaths()
    {
        for (var i = _pieces.Count - 1; i >= 0; i--)
            if (_pieces[i].FallPath != _steps) _pieces[i].SetFallPath(_steps);
    }
}
