using Shared.Extension;

namespace Ostra.InGame;

/// <summary>Which special piece a match makes, and where.</summary>
static class SpecialPieceRules
{
    /// <summary>Creates the special piece that a match makes. Returns null if it makes none.</summary>
    public static PieceModel? CreatePiece(MatchRecord match, IReadOnlyList<BoardCell> swapCells)
    {
        var type = TypeOf(match.Shape);
        if (type == PieceType.None || ChooseCell(match, swapCells) is not { } cell) return null;
        var piece = new PieceModel(match.Pieces[0]!.Color, type, cell);
        piece.AddMergedPieces(match.Pieces!);
        return piece;
    }

    static PieceType TypeOf(MatchShape shape) => shape switch
    {
        // A match along a column makes a kick along the row, and the other way round.
        MatchShape.KickVertical => PieceType.KickHorizontal,
        MatchShape.KickHorizontal => PieceType.KickVertical,
        MatchShape.Punch => PieceType.Punch,
        MatchShape.Fire => PieceType.Fire,
        _ => PieceType.None,
    };

    /// <summary>
    /// Returns a cell that the player has swapped if possible, else the crossing of two
    /// lines, else a random one. Returns null if no cell of the match becomes free.
    /// </summary>
    static BoardCell? ChooseCell(MatchRecord match, IReadOnlyList<BoardCell> swapCells)
    {
        // Leave out cells that stay occupied: a chained piece isn't removed, and a piece with the remaining skills can replace a skill piece.
        var leaving = match.Pieces.Where(piece => !piece!.HasStatuses && piece is not SkillPieceModel);
        var free = leaving.Select(piece => piece!.Cell).ToList();
        if (free.Count == 0) return null;
        foreach (var cell in free)
            if (swapCells.Contains(cell)) return cell;
        if (match.Shape == MatchShape.Punch)
        {
            var crossing = CrossingCell(match);
            if (free.Contains(crossing)) return crossing;
        }
        return free.GetAtRandom();
    }

    /// <summary>The corner or crossing of an L, T or plus.</summary>
    static BoardCell CrossingCell(MatchRecord match)
    {
        var longestColumn = match.Pieces.GroupBy(piece => piece!.Cell.X).MaxBy(column => column.Count())!;
        var longestRow = match.Pieces.GroupBy(piece => piece!.Cell.Y).MaxBy(row => row.Count())!;
        return new(longestColumn.Key, longestRow.Key);
    }
}
