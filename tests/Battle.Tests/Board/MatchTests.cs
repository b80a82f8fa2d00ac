/*
 * Checks which matches a board holds and which swaps are allowed. Find builds a grid from a text,
 * without playing, and turns each match into its shape and piece count. It leaves its gimmicks in
 * the BoardModel singleton, so it relies on BattleTest starting each test with a new one.
 */
namespace Ostra.InGame;

public sealed class MatchTests : BattleTest
{
    /// <summary>
    /// A crossing counts the shared piece once: a row and a column of three make 3 + 3 - 1 = 5. The
    /// row of four in Punch 6 gets no entry of its own.
    /// </summary>
    [Theory]
    [InlineData("R R R _ _ _ _ _", "Horizontal 3")]
    [InlineData("R R R R _ _ _ _", "KickHorizontal 4")]
    [InlineData("_ _ _ R R R R R", "Fire 5")]
    [InlineData("R R _ R R _ _ _", "")]
    [InlineData("R R * R _ _ _ _", "")]
    [InlineData("R Rv Rp _ _ _ _ _", "Horizontal 3")]
    [InlineData("R \n R \n R \n R", "KickVertical 4")]
    // The crossing is worth more than its lines, which still count as lines of three.
    [InlineData("R R R _ _ _ _ _ \n R \n R", "Punch 5, Horizontal 3, Vertical 3")]
    [InlineData("R R R R _ _ _ _ \n _ R \n _ R", "Punch 6, Vertical 3")]
    // Five in a line take no part in a crossing.
    [InlineData("R R R R R _ _ _ \n _ _ R \n _ _ R", "Fire 5, Vertical 3")]
    public void Lines_and_crossings_are_found(string board, string expected)
    {
        var matches = Find(board);
        Assert.Equal(expected, matches);
    }

    /// <summary>
    /// The bar belongs to (1, 0). On the right side it cuts the row between the second and third
    /// piece; below, it runs along the row.
    /// </summary>
    [Theory]
    [InlineData(false, "")]
    [InlineData(true, "Horizontal 3")]
    public void A_steel_frame_breaks_a_match_only_if_it_crosses_the_line(bool isDown, string expected) =>
        Assert.Equal(expected, Find("R R R _ _ _ _ _", new SteelFrameGimmickModel(1, 0, isDown, false, false)));

    [Fact]
    public void A_pipe_lets_matches_through() => Assert.Equal("Horizontal 3", Find("R R R _ _ _ _ _", new PipeGimmickModel(3, 1, 0, false)));

    /// <summary>The spark at (4, 2) matches with every neighbour that it can be swapped with.</summary>
    [Theory]
    [InlineData(SwipeDirection.Right, 4, 2, false)]
    [InlineData(SwipeDirection.Left, 3, 2, false)]
    [InlineData(SwipeDirection.Up, 4, 2, true)]
    [InlineData(SwipeDirection.Down, 4, 1, true)]
    public void Pieces_cannot_be_swapped_across_a_pipe_or_a_steel_frame(SwipeDirection barred, int x, int y, bool isDown)
    {
        var ways = Enum.GetValues<SwipeDirection>();
        // A bar lies on the right of its cell or below it, so what bars the way left from (4, 2)
        // belongs to (3, 2), and what bars Down, towards row 1, belongs to (4, 1).
        foreach (var bar in new IGimmickModel[] { new PipeGimmickModel(3, x, y, isDown), new SteelFrameGimmickModel(x, y, isDown, false, false) })
        {
            using var battle = TextBoard.Battle("_\n_\n_ _ _ _ *", gimmicks: bar);
            var cell = new BoardCell(4, 2);
            var grid = battle.Board.Snapshot();
            Assert.Equal(ways.Except([barred]), ways.Where(way => battle.Board.IsMatchingSwap(cell, cell + way.ToOffset(), grid)));
        }
    }

    static string Find(string board, params IGimmickModel[] gimmicks)
    {
        var setup = TextBoard.Setup(TextBoard.Stage(board, 1, gimmicks));
        // FindAllMatches gets only the grid as an argument, so the bars have to be in the model
        // before it is called.
        foreach (var gimmick in setup.Gimmicks) BoardModel.Instance.Gimmicks.Add(gimmick);
        var grid = new BoardGrid();
        foreach (var piece in setup.Pieces) grid[piece.Cell] = piece;
        return string.Join(", ", BoardModel.Instance.FindAllMatches(grid).Select(match => $"{match.Shape} {match.Pieces.Count}"));
    }
}
