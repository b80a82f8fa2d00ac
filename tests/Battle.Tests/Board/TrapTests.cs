/*
 * Checks how obstacles, paint, chains and smoke react to a match or a special piece next to them.
 * Most tests drag the piece at (3, 3) into row 4 with a swipe Up, which adds one to y, and then
 * look at a piece or gimmick they took from the board beforehand. Where follow-on matches could
 * hit again, the state is caught in the Settled callback.
 */
namespace Ostra.InGame;

/// <summary>A red match at (2, 4), (3, 4), (4, 4), made by dragging the piece at (3, 3) down, beside one obstacle.</summary>
public sealed class TrapTests : BattleTest
{
    /// <summary>
    /// Returns the obstacle if it is still on the board at the second settling, otherwise null. The
    /// returned model is live, so the caller reads its strength as it stands after the whole move.
    /// </summary>
    static PieceModel? AfterMatch(string obstacle, BoardCell at)
    {
        var rows = Enumerable.Range(0, 8).Select(_ => Enumerable.Repeat("_", 8).ToArray()).ToArray();
        rows[3][3] = "R";
        rows[4][2] = "R";
        rows[4][4] = "R";
        // Written after the red pieces, so the obstacle must not be placed on one of their cells.
        rows[at.Y][at.X] = obstacle;
        using var battle = TextBoard.Battle(string.Join('\n', rows.Select(row => string.Join(' ', row))));
        var piece = battle.Board.PieceAt(at)!;
        var passes = 0;
        PieceModel? left = piece;
        battle.Settled = () => { if (passes++ == 1) left = battle.Board.Pieces.Contains(piece) ? piece : null; };
        battle.Play(new(new(3, 3), SwipeDirection.Up));
        return left;
    }

    /// <summary>
    /// A null strength means that the obstacle was destroyed. A drum of 2 at (3, 5) touches the
    /// middle of the match and drops to 1, while one at (1, 5) touches it only at a corner and
    /// keeps 2.
    /// </summary>
    [Theory]
    [InlineData("D1", 1, 4, null)]
    [InlineData("D2", 1, 4, 1)]
    [InlineData("D2", 3, 5, 1)]
    [InlineData("C1", 5, 4, null)]
    [InlineData("C3", 5, 4, 2)]
    // Only what reaches its own cell breaks a cone.
    [InlineData("^", 1, 4, 1)]
    // Too far away.
    [InlineData("D2", 0, 4, 2)]
    [InlineData("D2", 1, 5, 2)]
    public void Obstacles_take_one_hit_from_a_match_beside_them(string obstacle, int x, int y, int? strength) =>
        Assert.Equal(strength, (AfterMatch(obstacle, new(x, y)) as IStrengthPieceModel)?.CurrentStrength);

    [Theory]
    [InlineData("R", "Rv", false)]
    [InlineData("R", "Rp", false)]
    // A spark removes pieces of one colour, and a cone has none.
    [InlineData("*", "R", true)]
    public void Kicks_and_punches_break_a_cone_but_sparks_do_not(string dragged, string beside, bool stays)
    {
        // With "R" the drag lines up three pieces in row 4, and the special one at (4, 4) fires at
        // the cone above it. With "*" the spark swaps with the green filler at (3, 4), so it goes
        // for green.
        using var battle = TextBoard.Battle($"_\n_\n_\n_ _ _ {dragged} ^\n_ _ _ _ {beside} R");
        var cone = battle.Board.PieceAt(new(4, 3))!;
        battle.Play(new(new(3, 3), SwipeDirection.Up));
        Assert.Equal(stays, battle.Board.Pieces.Contains(cone));
    }

    [Fact]
    public void An_obstacle_takes_one_hit_even_from_a_match_that_bends_around_it()
    {
        // The drag completes a row from (2, 4) to (4, 4) and a column down to (4, 6). The drum at
        // (3, 5) touches both, at (3, 4) and (4, 5), yet may lose only one of its 3.
        using var battle = TextBoard.Battle("_\n_\n_\n_ _ _ _ R\n_ _ R R\n_ _ _ D3 R\n_ _ _ _ R");
        var drum = (DrumPieceModel)battle.Board.PieceAt(new(3, 5))!;
        var left = 3;
        battle.Settled = () =>
        {
            // Keeps the first lowered strength, so hits from later matches don't count.
            if (left == 3) left = drum.CurrentStrength;
        };
        battle.Play(new(new(4, 3), SwipeDirection.Up));
        Assert.Equal(2, left);
    }

    [Fact]
    public void A_kick_carries_paint_on_from_the_first_painted_cell()
    {
        // Row 4 has paint gimmicks in all its cells, but only the one at x = 5 starts out painted.
        // The kick at (2, 4) fires as part of the match and runs both ways.
        using var battle = TextBoard.Battle("_\n_\n_\n_ _ _ R\n_ _ Rh _ R",
            gimmicks: [.. Enumerable.Range(0, 8).Select(x => new PaintGimmickModel(x == 5 ? 0 : 1, x, 4))]);
        var painted = Painted();
        // Once more than one cell is painted the result is frozen. Going right, the kick picks up
        // paint at 5 and carries it to 6 and 7; the cells before 5 stay bare.
        battle.Settled = () => painted = painted.Length > 1 ? painted : Painted();
        battle.Play(new(new(3, 3), SwipeDirection.Up));
        Assert.Equal([5, 6, 7], painted);

        int[] Painted() => [.. battle.Board.Gimmicks.OfType<PaintGimmickModel>().Where(cell => cell.IsSpawn).Select(cell => cell.X)];
    }

    [Fact]
    public void A_chain_takes_the_hit_for_its_piece()
    {
        using var battle = TextBoard.Battle("_\n_\n_\n_ _ _ R\n_ _ R+2 _ R");
        var chained = battle.Board.PieceAt(new(2, 4))!;
        battle.Play(new(new(3, 3), SwipeDirection.Up));
        Assert.Contains(chained, battle.Board.Pieces);
        // The chain goes from 2 to 1, so it still holds the piece, which can't be moved yet.
        Assert.Equal(1, ((ChainStatusModel)chained.Statuses[0]).CurrentViewStrength.CurrentValue);
        Assert.False(chained.CanMove);
    }

    [Theory]
    [InlineData(1, 2)]
    // An enemy who wants no smoke is already beaten.
    [InlineData(0, 0)]
    public void Smoke_that_spreads_is_added_to_the_enemys_target(int wanted, int asked)
    {
        // The match is far from the smoke at (7, 7), so the move removes none and the smoke can
        // spread to a second cell.
        var stage = TextBoard.Stage("_\n_\n_\n_ _ _ R\n_ _ R _ R\n_\n_\n_ _ _ _ _ _ _ %", moves: 10, []);
        var smoke = new NormalEnemyParameter(902, 0, [new(new(PieceColor.None, PieceType.TrapSmoke), wanted)], 0);
        // The first enemy stays in the stage, so the battle goes on even when the smoke enemy
        // wants nothing.
        stage = stage with { Enemies = [.. stage.Enemies, smoke] };
        using var battle = new ScreenlessBattle(() => TextBoard.Setup(stage), seed: 1, shuffle: false);
        battle.Play(new(new(3, 3), SwipeDirection.Up));
        Assert.Equal(2, battle.Board.Pieces.Count(piece => piece.Type == PieceType.TrapSmoke));
        // A target of 1 rises to 2 with the new smoke, but a target that is already 0 must stay
        // there.
        Assert.Equal(asked, battle.Board.RemainingTargetCount(PieceType.TrapSmoke));
    }
}
