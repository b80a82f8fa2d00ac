using Shared.Extension;

namespace Ostra.InGame;

/// <summary>The growth of smoke after a turn that has hit none of it.</summary>
static class SmokeSpread
{
    /// <summary>Spreads smoke to one more cell, and makes one thin smoke thick.</summary>
    public static void SpreadSmoke(ObservableList<PieceModel> pieces, ObservableList<IGimmickModel> gimmicks, ObservableList<StageTargetModel> targets)
    {
        var smoke = pieces.Where(piece => piece.Type == PieceType.TrapSmoke).ToList();
        if (smoke.Count == 0) return;

        var (neighbours, free) = FindWaysToSpread(smoke, new(pieces), new(gimmicks));
        if (neighbours.Count > 0)
        {
            EventBus.Instance.Publish(new PutTrapSmokeMessage(neighbours.GetAtRandom().Id, 1));
            targets.AddTargetCount(PieceType.TrapSmoke, PieceColor.None, 1);
        }
        else if (free.Count > 0) pieces.Add(new SmokePieceModel(free.GetAtRandom(), 1, playSpawn: true));

        var thin = smoke.FindAll(piece => piece.CanThicken);
        if (thin.Count > 0) thin.GetAtRandom().Thicken();
    }

    /// <summary>Returns the plain pieces and the empty cells beside the smoke. Those beside several smokes occur several times.</summary>
    static (List<PieceModel> Neighbours, List<BoardCell> Free) FindWaysToSpread(List<PieceModel> smoke, BoardGrid grid, BarMap bars)
    {
        var neighbours = new List<PieceModel>();
        var free = new List<BoardCell>();
        foreach (var piece in smoke)
            foreach (var offset in (ReadOnlySpan<BoardCell>)[new(-1, 0), new(0, -1), new(1, 0), new(0, 1)])
            {
                var cell = piece.Cell + offset;
                if (!BoardConstants.IsInside(cell) || bars.HasFrameBetween(piece.Cell, cell)) continue;
                if (grid[cell] is not { } neighbour) free.Add(cell);
                else if (neighbour is { Type: PieceType.Normal, IsEmpty: false, HasStatuses: false }) neighbours.Add(neighbour);
            }
        return (neighbours, free);
    }
}
