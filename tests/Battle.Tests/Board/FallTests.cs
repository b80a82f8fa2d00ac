/*
 * Checks where pieces come to rest. The two theories ask FallRules for one target cell on an
 * otherwise bare grid, while the two facts play a swipe on a text board and look at what is left.
 * Row 7 is the bottom, and SwipeDirection.Up leads to the higher row number, the way that pieces
 * fall.
 */
namespace Ostra.InGame;

public sealed class FallTests : BattleTest
{
    static BoardGrid GridWith(params BoardCell[] cells)
    {
        var grid = new BoardGrid();
        foreach (var cell in cells) grid[cell] = new PieceModel(PieceColor.Red, PieceType.Normal, cell);
        return grid;
    }

    /// <summary>
    /// The bar lies below the given row and stops the piece there. Null stands for no bar, and with
    /// 1 the bar is right under the piece, which then stays.
    /// </summary>
    [Theory]
    [InlineData(null, 7)]
    [InlineData(4, 4)]
    [InlineData(1, 1)]
    public void A_piece_falls_to_the_bottom_or_onto_a_bar(int? barRow, int row)
    {
        IGimmickModel[] bars = barRow is { } y ? [new SteelFrameGimmickModel(2, y, true, false, false)] : [];
        Assert.Equal(new BoardCell(2, row), new FallRules(GridWith(new BoardCell(2, 1)), new(bars)).FindFallCell(new(2, 1)));
    }

    // The piece lies at (3, 2), on top of one at (3, 3). Bars: "p" for a pipe or "s" for a steel frame, the cell, "d" for below it or "r" for its right side.
    [Theory]
    [InlineData("", "", 4)]
    [InlineData("", "4,3", 2)]
    [InlineData("", "4,3 2,3", 3)]
    [InlineData("p3,2r", "", 4)]
    [InlineData("p3,2r p3,2d", "", 2)]
    [InlineData("p4,2d p3,3r", "", 2)]
    [InlineData("s3,2r s3,2d", "", 2)]
    [InlineData("s3,2d", "", 4)]
    [InlineData("s4,2d s3,3r", "", 2)]
    public void A_piece_slides_aside_unless_bars_close_both_ways_round_the_corner(string bars, string taken, int column)
    {
        var grid = GridWith([new(3, 2), new(3, 3), .. taken.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Cell)]);
        IGimmickModel[] gimmicks = [.. bars.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(bar =>
        {
            var cell = Cell(bar[1..^1]);
            var isDown = bar[^1] == 'd';
            return bar[0] == 'p'
                ? (IGimmickModel)new PipeGimmickModel(1, cell.X, cell.Y, isDown)
                : new SteelFrameGimmickModel(cell.X, cell.Y, isDown, false, false);
        })];
        // 4 means down to the right, which is preferred, 2 to the left, and 3 staying put. Two
        // ways lead to (4, 3), right then down or down then right: p3,2r closes only the first,
        // and p3,2d closes the second.
        Assert.Equal(column, new FallRules(grid, new(gimmicks)).FindSideFallCell(new(3, 2)).X);

        static BoardCell Cell(string text) => new(text[0] - '0', text[2] - '0');
    }

    [Fact]
    public void A_clover_leaves_the_board_where_it_reaches_an_exit()
    {
        using var battle = TextBoard.Battle("_\n_\n_\n_\n_\n_\n_ & _ R _ _ &\n_ R R",
            gimmicks: [new FallPieceRemoveGimmickModel(1, 7), new FallPieceRemoveGimmickModel(6, 7)]);
        // The red piece joins those at (1, 7) and (2, 7). Once they are gone, the clover in column
        // 1 drops onto its exit, while nothing is cleared below the one in column 6.
        battle.Play(new(new(3, 6), SwipeDirection.Up));
        Assert.Equal([6], battle.Board.Pieces.Where(piece => piece.Type == PieceType.Fall).Select(piece => piece.Cell.X));
    }

    [Fact]
    public void A_warp_carries_falling_pieces_past_a_hole()
    {
        // Column 3 is cut by a hole; what falls onto the entrance comes out below it.
        using var battle = TextBoard.Battle("_\n_\n_\n_ _ _ .\n_\n_\n_ _ R _ R\n_ _ _ R",
            gimmicks: [new WarpGimmickModel(3, 2, WarpType.In, 1), new WarpGimmickModel(3, 4, WarpType.Out, 1)]);
        battle.Play(new(new(3, 7), SwipeDirection.Down));
        // As many different cells as pieces means that no two pieces share one.
        Assert.Equal(64, battle.Board.Pieces.Select(piece => piece.Cell).Distinct().Count());
        Assert.Equal(64, battle.Board.Pieces.Count);
    }
}
