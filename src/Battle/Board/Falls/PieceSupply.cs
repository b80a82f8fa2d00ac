namespace Ostra.InGame;

/// <summary>The supply of new pieces: the cells where they enter the board, and which piece enters next.</summary>
sealed class PieceSupply(
    ObservableList<PieceModel> pieces, ObservableList<StageTargetModel> targets, BoardEffectList boardEffects, SeededRandom random)
{
    readonly List<(int GroupId, List<BoardCell> Cells)> _generators = [];
    StageSetup _setup = new();
    bool _isBonusRefill;

    /// <summary>The cells where pieces enter. Each group has its own probabilities.</summary>
    public List<(int GroupId, List<BoardCell> Cells)> Generators => _generators;

    /// <summary>From now on, only plain pieces enter, all colours equally often.</summary>
    public void StartBonusRefill() => _isBonusRefill = true;

    /// <summary>Reads from the stage where pieces enter, and how likely each kind is.</summary>
    public void Start(StageSetup setup)
    {
        _setup = setup;
        if (setup.StageParameter.PieceAppearancePointParameters is { Count: > 0 } points)
            foreach (var point in points) RegisterGenerator(point.Id, new(point.X, point.Y));
        else
            for (var x = 0; x < BoardConstants.Columns; x++) RegisterGenerator(0, new(x, 0));
    }

    /// <summary>New pieces enter at this cell, unless it is a warp's exit: that is fed by its entrance.</summary>
    void RegisterGenerator(int groupId, BoardCell cell)
    {
        foreach (var gimmick in _setup.Gimmicks)
            if (gimmick is WarpGimmickModel { WarpType: WarpType.Out } && gimmick.X == cell.X && gimmick.Y == cell.Y) return;

        if (!HasWeights(groupId))
        {
            Log.Error($"stage {_setup.StageId}: no piece can enter at {cell}, group {groupId} has no weights; group 0 is used");
            groupId = 0;
        }
        var index = _generators.FindIndex(group => group.GroupId == groupId);
        if (index < 0) _generators.Add((groupId, [cell]));
        else _generators[index].Cells.Add(cell);
    }

    public PieceModel GenerateEnteringPiece(BoardCell spawnCell, BoardCell generator, int groupId)
    {
        var fallRate = _setup.StageParameter.FallPieceGenerateRate;
        // Draw before IsFallPieceWanted: otherwise, the later random numbers would depend on how many clovers are on the board.
        var isFallPiece = fallRate != 0 && fallRate >= Dice.Shared.Range(0, 100) && IsFallPieceWanted();
        var data = isFallPiece ? new(PieceColor.None, PieceType.Fall) : PickPieceData(groupId);
        return data.Type == PieceType.Fall
            ? new FallPieceModel(_setup.Gimmicks, spawnCell, generator)
            : new PieceModel(data.Color, data.Type, spawnCell, generatePosition: generator);
    }

    /// <summary>No more clovers than the enemies still ask for, and not too many at once.</summary>
    bool IsFallPieceWanted()
    {
        var onBoard = 0;
        foreach (var piece in pieces)
            if (piece.Type == PieceType.Fall && piece.State != PieceState.EffectDelete) onBoard++;

        return onBoard < targets.RemainingCount(PieceType.Fall) && onBoard < _setup.StageParameter.FallPieceMaxCountInBoard;
    }

    bool HasWeights(int groupId)
    {
        foreach (var weight in _setup.PieceAppearanceWeights)
            if (weight.Id == groupId) return true;
        return false;
    }

    PieceData PickPieceData(int groupId)
    {
        if (_isBonusRefill) return InGameConst.NormalPieces[random.Range(0, InGameConst.NormalPieces.Count)];

        var sum = 0;
        foreach (var weight in _setup.PieceAppearanceWeights)
            if (weight.Id == groupId) sum += AdjustedWeight(weight);

        var drawn = random.Range(0, sum);
        PieceData? first = null;
        foreach (var weight in _setup.PieceAppearanceWeights)
        {
            if (weight.Id != groupId) continue;
            first ??= weight.PieceData;
            drawn -= AdjustedWeight(weight);
            if (drawn < 0) return weight.PieceData;
        }
        return first ?? InGameConst.NormalPieces[0];
    }

    int AdjustedWeight(PieceAppearanceWeightParameter weight) =>
        boardEffects.DropRateOf(weight.PieceData.Color) is var rate and >= 0 ? weight.Weight + rate : 0;
}
