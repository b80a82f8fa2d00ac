/*
 * Plays single moves on small text boards and checks what special pieces, sparks and skill pieces
 * remove, create or leave behind. A test builds a battle with TextBoard, places skill pieces by
 * message if it needs them, subscribes to the board, and then calls Play. Refills and follow-on
 * matches blur the final board, so many tests take their reading in the Settled callback and keep
 * only the first useful one. Cells are (x, y) with y counted from the first text row; a swipe Up
 * adds one to y and Down takes one away.
 */
namespace Ostra.InGame;

public sealed class SpecialPieceTests : BattleTest
{
    /// <summary>The cells whose pieces are removed in the first pass after a swap.</summary>
    static HashSet<BoardCell> RemovedBy(string board, BoardCell from, SwipeDirection direction, params IGimmickModel[] gimmicks)
    {
        using var battle = TextBoard.Battle(board, gimmicks: gimmicks);
        return RemovedBy(battle, from, direction);
    }

    /// <summary>
    /// Takes a battle that is already running, so that skill pieces can be placed first; whatever
    /// was removed before this call isn't counted.
    /// </summary>
    static HashSet<BoardCell> RemovedBy(ScreenlessBattle battle, BoardCell from, SwipeDirection direction)
    {
        var removed = new HashSet<BoardCell>();
        var isFirstPass = true;
        using var watch = battle.Board.Pieces.Removed.Subscribe(piece => { if (isFirstPass) removed.Add(piece.Cell); });
        // The pass stays open while nothing has been removed, and closes at the first settling
        // after a removal. The set never shrinks, so it can't open again and later matches are
        // left out.
        battle.Settled = () => isFirstPass = removed.Count == 0;
        battle.Play(new(from, direction));
        return removed;
    }

    static IEnumerable<BoardCell> Cells(Func<int, int, bool> isIn) =>
        from x in Enumerable.Range(0, 8) from y in Enumerable.Range(0, 8) where isIn(x, y) select new BoardCell(x, y);

    // Two specials at (3, 4) and (4, 4); the left one is dragged to the right and fires there.
    public static TheoryData<string, string, Func<int, int, bool>> Combinations => new()
    {
        { "Rv", "Yh", (x, y) => x == 4 || y == 4 },
        { "Rv", "Yv", (x, y) => x == 4 || y == 4 },
        { "Rp", "Yh", (x, y) => Math.Abs(x - 4) <= 1 || Math.Abs(y - 4) <= 1 },
        { "Rp", "Yp", (x, y) => Math.Abs(x - 4) <= 2 && Math.Abs(y - 4) <= 3 },
        { "*", "*", (x, y) => true },
    };

    [Theory]
    [MemberData(nameof(Combinations))]
    public void Two_special_pieces_fire_as_a_stronger_one(string left, string right, Func<int, int, bool> isHit)
    {
        // The filler rows put the pair in row 4. The swipe moves the left piece to (4, 4), which
        // is why the predicates are centred there: two punches reach x from 2 to 6 and y from 1 to
        // 7, 35 cells.
        var removed = RemovedBy($"_\n_\n_\n_\n_ _ _ {left} {right}", new(3, 4), SwipeDirection.Right);
        // A set has no order of its own, so both sides are sorted before they are compared. The
        // match must be exact: a cell too many fails as well as one too few.
        Assert.Equal(Cells(isHit).Order(ByPlace), removed.Order(ByPlace));
    }

    static readonly Comparer<BoardCell> ByPlace = Comparer<BoardCell>.Create((a, b) => (a.X, a.Y).CompareTo((b.X, b.Y)));

    [Fact]
    public void A_spark_removes_the_colour_that_it_is_swapped_with()
    {
        // The filler has no red, so the four red pieces written here are the only ones. After the
        // swap the spark is at (4, 2) and its red partner at (3, 2); the spark's own cell is the
        // fifth in the result.
        var removed = RemovedBy("R _ _ _ _ _ _ R\n_\n_ _ _ * R\n_\n_ _ R", new(3, 2), SwipeDirection.Right);
        Assert.Equal([new(0, 0), new(2, 4), new(3, 2), new(4, 2), new(7, 0)], removed.Order(ByPlace));
    }

    /// <summary>The pipe lies between the first two cells, and is damaged only if the pieces on both sides are removed at once.</summary>
    [Theory]
    [InlineData("R R\n_\n_ _ _ * R", 2)]
    [InlineData("R _\n_\n_ _ _ * R", 3)]
    [InlineData("_ R\n_\n_ _ _ * R", 3)]
    [InlineData("R Y\n_\n_ _ _ * R\n_\n_ _ _ * Y", 3)]
    public void A_spark_damages_a_pipe_between_two_pieces_of_its_colour(string board, int strength)
    {
        using var battle = TextBoard.Battle(board, gimmicks: new PipeGimmickModel(3, 0, 0, isDown: false));
        // Plays one move for each row that holds a spark. In the last case red goes in the first
        // move and yellow in the second, so the two sides of the pipe are never cleared together
        // and its strength stays 3.
        foreach (var row in board.Split('\n').Index().Where(row => row.Item.Contains('*')))
            battle.Play(new(new(3, row.Index), SwipeDirection.Right));
        Assert.Equal(strength, ((PipeGimmickModel)battle.Board.Gimmicks[0]).CurrentStrength);
    }

    [Theory]
    [InlineData("R R _ R\n_ _ R", PieceType.KickVertical)]
    [InlineData("R R _ R R\n_ _ R", PieceType.Fire)]
    [InlineData("R R _\n_ _ R\n_ _ R\n_ _ R", null)]
    [InlineData("R R _ _\n_ _ R Y", null)]
    public void Long_lines_leave_a_special_piece_where_the_player_moved(string board, PieceType? left)
    {
        using var battle = TextBoard.Battle(board);
        PieceModel? created = null;
        // Only the first special piece counts, since refills can form more of them later in the
        // same move.
        battle.Board.Pieces.Added.Subscribe(piece => { if (piece.IsSpecial) created ??= piece; });
        var cell = default(BoardCell);
        battle.Settled = () =>
        {
            // The cell is read at the first settling after the piece appears, because it may move
            // later. The default cell means that nothing has been recorded yet.
            if (cell == default && created is not null) cell = created.Cell;
        };
        battle.Play(new(new(2, 1), SwipeDirection.Down));
        // The swipe puts the red piece into row 0. Without a line of four no special piece is due,
        // but a later match may still make one, so a horizontal kick or a punch is let through.
        if (left is null) Assert.True(created is null || created.Type == PieceType.KickHorizontal || created.Type == PieceType.Punch);
        else Assert.Equal((left, new BoardCell(2, 0)), (created!.Type, cell));
    }

    [Fact]
    public void Two_sparks_that_fire_together_remove_different_colours()
    {
        // The kicks meet at (4, 4) and sweep row 4, which sets off the sparks at both ends in one
        // pass.
        using var battle = TextBoard.Battle("_\n_\n_\n_\n* _ _ Rv Yh _ _ *");
        var start = battle.Board.Pieces.ToList();
        var colorsLeft = 0;
        battle.Settled = () =>
        {
            // Waits for the first settling with new pieces on the board, then counts the colours
            // among the pieces that were there from the start. The filler has three colours, so
            // two different sparks leave one; if both chose the same colour, two would be left.
            if (colorsLeft == 0 && battle.Board.Pieces.Except(start).Any())
                colorsLeft = start.Intersect(battle.Board.Pieces).DistinctBy(piece => piece.Color).Count();
        };
        battle.Play(new(new(3, 4), SwipeDirection.Right));
        Assert.Equal(1, colorsLeft);
    }

    [Fact]
    public void Special_pieces_that_set_each_other_off_in_a_circle_do_not_block()
    {
        // The kick along row 4 sets off the one along column 1, that one the spark, and the spark hits them all again.
        using var battle = TextBoard.Battle("_ * _ _ _ _ _ _\n_\n_\n_ _ _ _ _ R\n_ Rv _ R Rh _ R\n", seed: 3);
        battle.Play(new(new(5, 3), SwipeDirection.Up));
        // Getting here at all shows that Play came to an end. The spark must also be gone, which
        // shows that the chain reached it.
        Assert.DoesNotContain(battle.Board.Pieces, piece => piece.Type == PieceType.Fire);
    }

    [Fact]
    public void A_skill_piece_that_arrives_during_a_swap_allows_no_second_swap()
    {
        using var battle = TextBoard.Battle("R R _ R");
        // The messages are published directly instead of through Play, so the loop doesn't run in
        // between and the swap is still under way when the second one arrives.
        Publish(new SwipePieceMessage(battle.Board.PieceAt(new(3, 0))!, SwipeDirection.Left));
        Publish(new BoardPieceStateMessage(PieceState.Stay));
        // The Stay message must not overwrite Switch, or the board would accept another swipe in
        // the middle of this one.
        Assert.Equal(PieceState.Switch, battle.Board.BoardState.CurrentValue);
    }

    /// <summary>
    /// Puts a skill piece on a cell, which must already hold a piece because the message names it
    /// by Id. The cell is looked up again afterwards, so the caller gets what is there now.
    /// </summary>
    static PieceModel PutSkill(BoardModel board, BoardCell cell, int courier)
    {
        Publish(new PutSkillPieceMessage(board.PieceAt(cell)!.Id, courier, false, []));
        return board.PieceAt(cell)!;
    }

    [Theory]
    [InlineData("*")]
    [InlineData("_")]
    public void A_skill_piece_fires_its_whole_colour_with_a_spark_or_another_of_the_same_courier(string partner)
    {
        const int clearsFiveByFive = 11;
        using var battle = TextBoard.Battle($"R\n_\n_\n_ _ _ {partner}\n_\n_\n_\n_ _ _ _ _ _ _ R");
        PutSkill(battle.Board, new(4, 3), clearsFiveByFive);
        // With "_" the partner is a second skill piece of the same courier; with "*" the spark
        // from the text stays.
        if (partner != "*") PutSkill(battle.Board, new(3, 3), clearsFiveByFive);
        var removed = RemovedBy(battle, new(4, 3), SwipeDirection.Left);
        // The red pieces at (0, 0) and (7, 7) must each clear five by five cells, which the
        // board's edge cuts to three by three. Other removed cells are allowed, as this only looks
        // for missing ones.
        Assert.Empty(Cells((x, y) => x <= 2 && y <= 2 || x >= 5 && y >= 5).Except(removed));
        // The corner (7, 0) is out of reach of those squares, so its survival shows that the board
        // wasn't simply emptied.
        Assert.DoesNotContain(new(7, 0), removed);
    }

    [Fact]
    public void The_remaining_skill_of_a_piece_never_shares_its_cell()
    {
        const int clearsThreeRowsAndThenItsColumn = 8;
        // The result isn't used: the team has to be set up before the battles are built, since
        // TextBoard passes no team of its own.
        Team.Of([clearsThreeRowsAndThenItsColumn], isAwakened: true);
        for (var seed = 1; seed <= 20; seed++)
        {
            using var battle = TextBoard.Battle("_\n_\n_ _ _ _ R\n_ _ _ _ R\n_\n_ _ _ _ Rh\n_\n_ _ _ _ R", seed);
            PutSkill(battle.Board, new(3, 5), clearsThreeRowsAndThenItsColumn);
            // The skill piece takes the colour of the kick and lands between red pieces, which form another kick.
            battle.Settled = () => Assert.Equal(battle.Board.Pieces.Count, battle.Board.Pieces.Select(piece => piece.Cell).Distinct().Count());
            battle.Play(new(new(3, 5), SwipeDirection.Right));
        }
    }

    [Fact]
    public void The_remaining_skill_of_a_piece_passes_through_a_warp_unchanged()
    {
        const int clearsAnOval = 5;
        // The skill piece lands on the warp's entrance, and clears the exit below it.
        using var battle = TextBoard.Battle("_\n_ _ _ Rv\n_\n_\n_\n_\n_\nR R _ R", gimmicks: [
            new WarpGimmickModel(3, 1, WarpType.In, 1), new SteelFrameGimmickModel(3, 1, true, false, false), new WarpGimmickModel(3, 2, WarpType.Out, 1)]);
        PutSkill(battle.Board, new(4, 1), clearsAnOval);
        var left = new List<(BoardCell, SkillShape)>();
        // Cell and shape are noted as each piece is added. Coming out of the warp counts as a
        // second addition, so one remaining skill gives two entries, and both must have the same
        // shape.
        battle.Board.Pieces.Added.Subscribe(piece => { if (piece is RemainingSkillPieceModel next) left.Add((next.Cell, next.FirstShape)); });
        battle.Play(new(new(3, 1), SwipeDirection.Right));
        Assert.Equal([(new(3, 1), SkillShape.KickVertical), (new(3, 2), SkillShape.KickVertical)], left);
    }

    [Fact]
    public void A_skill_piece_counts_as_removed_even_if_its_own_skill_changes_it()
    {
        const int turnsPiecesGreen = 10;
        for (var seed = 1; seed <= 20; seed++)
        {
            using var battle = TextBoard.Battle("", seed);
            PutSkill(battle.Board, new(3, 3), turnsPiecesGreen);
            // Listening has to start before the move, or the message would be missed.
            var gone = Heard<PieceDestroyedMessage>();
            // A move without a direction is a tap, which fires the skill where it stands.
            battle.Play(new(new(3, 3), null));
            // First throws if no skill piece was reported, so this also checks that the message
            // was sent. The loop over seeds varies which pieces the skill changes, its own among
            // them.
            Assert.False(gone.First(message => message.Piece is SkillPieceModel).Piece.IsForceDeleted);
        }
    }

    [Fact]
    public void A_skill_that_is_combined_with_another_changes_pieces_only_once()
    {
        const int clearsAnOval = 5, makesGloves = 2;
        using var battle = TextBoard.Battle("");
        PutSkill(battle.Board, new(4, 3), clearsAnOval);
        // The player first looks at the range of the skill, and then combines the two.
        Assert.NotEmpty(PutSkill(battle.Board, new(3, 3), makesGloves).GetEffectCells());
        var gloves = new List<int>();
        // Notes the step in which each punch appears, so that the time of the change can be
        // checked as well as the number.
        battle.Board.Pieces.Added.Subscribe(piece => { if (piece.Type == PieceType.Punch) gloves.Add(battle.Steps); });
        var first = battle.Steps;
        battle.Play(new(new(4, 3), SwipeDirection.Left));
        Assert.DoesNotContain(first + 1, gloves);
        // The change belongs to the second step after the swipe, with two punches. Looking at the
        // range beforehand must neither bring it forward nor add to it.
        Assert.Equal(2, gloves.Count(step => step == first + 2));
    }

    [Fact]
    public void Pieces_that_a_skill_recolours_do_not_break_the_plates_below_them()
    {
        const int turnsSevenPiecesGreen = 10;
        // A plate of strength 1 lies under all 64 cells, so a single hit on any cell shows.
        using var battle = TextBoard.Battle("R R _ R", gimmicks: [.. Cells((_, _) => true).Select(cell => new PlateGimmickModel(1, cell.X, cell.Y))]);
        PutSkill(battle.Board, new(4, 4), turnsSevenPiecesGreen);
        BoardCell[]? broken = null;
        // Only the first settling counts, even if it finds nothing, because an empty array isn't
        // null. Matches made by the new colours may break plates after that.
        battle.Settled = () => broken ??= FindBroken();
        battle.Play(new(new(4, 4), null));
        Assert.Equal([new(4, 4)], broken!);

        BoardCell[] FindBroken()
        {
            // Deleted plates are filtered out, so a cell counts as broken whether its plate is
            // marked or gone from the list.
            var whole = battle.Board.Gimmicks.OfType<PlateGimmickModel>().Where(plate => !plate.IsDeleted);
            return [.. Cells((_, _) => true).Except(whole.Select(plate => new BoardCell(plate.X, plate.Y)))];
        }
    }

    [Fact]
    public void A_skill_clears_the_smoke_in_its_range_when_it_is_tapped()
    {
        const int clearsFiveByFive = 11;
        // Smoke fills x and y from 2 to 6 except the centre, 24 cells, exactly the square that the
        // skill covers from (4, 4).
        using var battle = TextBoard.Battle("_\n_\n_ _ % % % % %\n_ _ % % % % %\n_ _ % % _ % %\n_ _ % % % % %\n_ _ % % % % %");
        PutSkill(battle.Board, new(4, 4), clearsFiveByFive);
        int? left = null;
        // Zero is kept like any other count. If the board never settled, the value would stay null
        // and the test would fail.
        battle.Settled = () => left ??= battle.Board.Pieces.Count(piece => piece.Type == PieceType.TrapSmoke);
        battle.Play(new(new(4, 4), null));
        Assert.Equal(0, left);
    }

    [Fact]
    public void No_piece_moves_after_the_battle_has_ended()
    {
        using var battle = TextBoard.Battle("R R _ R");
        Publish(new GameOverMessage(GameEndReason.Escape));
        // The popup in which the player gave up asks for the hint as it closes.
        Publish(new SuggestMoveMessage(true, 0));
        // This swipe would line up three red pieces and cost a move, so an unchanged count of 10
        // shows that it was refused.
        Publish(new SwipePieceMessage(battle.Board.PieceAt(new(3, 0))!, SwipeDirection.Left));
        Assert.Equal(10, battle.Board.RemainingMoves.Value);
    }
}
