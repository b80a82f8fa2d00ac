namespace Ostra.InGame;

/// <summary>This part: which piece enters next.</summary>
public sealed partial class BoardModel
{
    PieceModel GenerateEnteringPiece(BoardCell spawnCell, BoardCell generator, int groupId)
    {
        var fallRate = Setup.StageParameter.FallPieceGenerateRate;
        // Draw before IsFallPieceWanted: otherwise, the later random numbers would depend on how many clovers are on the board.
        var isFallPiece = fallRate != 0 && fallRate >= Dice.Shared.Range(0, 100) && IsFallPieceWanted();
        var data = isFallPiece ? new(PieceColor.None, PieceType.Fall) : PickPieceData(groupId);
        return data.Type == PieceType.Fall
            ? new FallPieceModel(Setup.Gimmicks, spawnCell, generator)
            : new PieceModel(data.Color, data.Type, spawnCell, generatePosition: generator);
    }

    /// <summary>No more clovers than the enemies still ask for, and not too many at once.</summary>
    bool IsFallPieceWanted()
    {
        var onBoard = 0;
        foreach (var piece in Pieces)
            if (piece.Type == PieceType.Fall && piece.State != PieceState.EffectDelete) onBoard++;

        return onBoard < RemainingTargetCount(PieceType.Fall) && onBoard < Setup.StageParameter.FallPieceMaxCountInBoard;
    }

    bool HasWeights(int groupId)
    {
        foreach (var weight in Setup.PieceAppearanceWeights)
            if (weight.Id == groupId) return true;
        return false;
    }

    PieceData PickPieceData(int groupId)
    {
        if (_isBonusRefill) return InGameConst.NormalPieces[_random.Range(0, InGameConst.NormalPieces.Count)];

        var sum = 0;
        foreach (var weight in Setup.PieceAppearanceWeights)
            if (weight.Id == groupId) sum += AdjustedWeight(weight);

        var drawn = _random.Range(0, sum);
        PieceData? first = null;
        foreach (var weight in Setup.PieceAppearanceWeights)
        {
            if (weight.Id != groupId) continue;
            first ??= weight.PieceData;
            drawn -= AdjustedWeight(weight);
            if (drawn < 0) return weight.PieceData;
        }
        return first ?? InGameConst.NormalPieces[0];
    }

    int AdjustedWeight(PieceAppearanceWeightParameter weight) =>
        BoardEffects.DropRateOf(weight.PieceData.Color) is var rate and >= 0 ? weight.Weight + rate : 0;
}
