/*
 * Reads each stage file in the content folder with the game's own reader and checks that its
 * pieces cover 64 different cells. It needs the real files of the checkout, not data made up by
 * the test.
 */
using Ostra.InGame;
using Ostra.InGame.Define.Parameter;

namespace Rules.Tests;

public sealed class BoardFileTests
{
    [Fact]
    public void Every_board_of_the_game_can_be_read_and_fills_its_cells_once()
    {
        var files = Directory.GetFiles(Path.Combine(Packer.Checkout.Content, "master", "stages"), "*.json");
        // Without this, an empty folder would let the loop pass without checking anything.
        Assert.NotEmpty(files);
        foreach (var file in files)
        {
            var stage = StageParameterObject.Read(File.ReadAllBytes(file)).Stage;
            var cells = stage.FieldPieces.SelectMany(Cells).ToList();
            // Both counts are needed: a gap and an overlap could cancel out in the plain count.
            Assert.True(cells.Count == 64 && cells.Distinct().Count() == 64, $"{file}: {cells.Count} cells");
            Assert.All(stage.FieldPieces, piece => Assert.NotEqual(PieceType.None, piece.PieceData.Type));
            Assert.All(stage.PieceAppearanceWeights, weight => Assert.True(weight.Weight > 0 && weight.PieceData.Type == PieceType.Normal, file));
        }
    }

    /// <summary>
    /// A large drum is listed once but fills four cells, with X and Y naming the one with the
    /// lowest coordinates: at (2, 3) it also covers (3, 3), (2, 4) and (3, 4).
    /// </summary>
    static IEnumerable<BoardCell> Cells(PieceParameter piece)
    {
        var cell = new BoardCell(piece.X, piece.Y);
        if (piece.PieceData.Type != PieceType.TrapLargeDrum) return [cell];
        return [cell, cell + new BoardCell(1, 0), cell + new BoardCell(0, 1), cell + new BoardCell(1, 1)];
    }
}
