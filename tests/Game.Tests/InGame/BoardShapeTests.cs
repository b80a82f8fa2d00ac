using System.Numerics;
using Ostra.InGame.View;
using Ostra.InGame.View.Gimmick;
using Ostra.InGame.View.Piece;
using static Ostra.InGame.View.FieldEffectView;

namespace Ostra.InGame;

public sealed class BoardShapeTests
{
    [Theory]
    [InlineData(false, false, false, TileKind.InCorner)]
    [InlineData(true, false, false, TileKind.InCorner)]
    [InlineData(false, false, true, TileKind.OutLine)]
    [InlineData(true, false, true, TileKind.OutLineNextCorner)]
    [InlineData(false, true, false, TileKind.OutLine)]
    [InlineData(true, true, false, TileKind.OutLineNextCorner)]
    [InlineData(false, true, true, TileKind.OutCorner)]
    [InlineData(true, true, true, TileKind.None)]
    internal void The_outline_at_a_corner_depends_on_the_three_cells_around_it(bool corner, bool vertical, bool horizontal, TileKind kind) =>
        Assert.Equal(kind, GetOutlineKind(corner, vertical, horizontal));

    [Theory]
    [InlineData(RailType.Left, RailType.Up, "up_left")]
    [InlineData(RailType.Up, RailType.Right, "right_up")]
    [InlineData(RailType.Down, RailType.Left, "left_down")]
    [InlineData(RailType.Right, RailType.None, "right")]
    [InlineData(RailType.None, RailType.Down, "up")]
    public void A_belt_bends_from_the_cell_before(RailType type, RailType before, string belt) => Assert.Equal(belt, RailGimmickView.BeltName(type, before));

    [Theory]
    [InlineData(2, 0, 2, 5, 2, 3, true)]        // straight down through the cell
    [InlineData(2, 0, 2, 5, 3, 3, false)]       // the column beside it
    [InlineData(2, 0, 2, 2, 2, 4, false)]       // ends above it
    [InlineData(2, 2, 3, 3, 3, 2, false)]       // aside past a corner
    [InlineData(2, 2, 3, 3, 3, 3, true)]
    public void A_falling_piece_waits_only_for_pieces_on_its_way(int fromX, int fromY, int toX, int toY, int x, int y, bool crosses) =>
        Assert.Equal(crosses, PieceView.Crosses(Flat(fromX, fromY), Flat(toX, toY), Flat(x, y)));

    static Vector2 Flat(int x, int y) => BoardSpace.At(x, y).Flat();
}
