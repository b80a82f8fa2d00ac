using Ostra.Nuts.InGame.SortPuzzle;

namespace Ostra.Tests.MiniGames;

public sealed class SortPuzzleTests
{
    /// <summary>
    /// Each word is a bolt with its nuts from the bottom up; "." is a free place. A bolt in round brackets can't be completed, one in square
    /// brackets only with all nuts of a color. The extra bolt, with room for three, is added at the end.
    /// </summary>
    static SortPuzzleState Build(string bolts, bool hidden = false)
    {
        var rows = bolts.Split(' ');
        static string Inside(string row) => row.Trim('(', ')', '[', ']');
        ContainerPlacement Place(string row, bool extra) => new(default, default, default, default, extra, Inside(row).Length,
            row[0] switch { '(' => ContainerClearType.UnableClear, '[' => ContainerClearType.Match, _ => ContainerClearType.Normal });
        return new(new(1, [.. rows.Select(row => Inside(row).Select(nut => nut == '.' ? 0 : nut - '0').ToArray())], hidden,
            new NutsStagePositionEntity(), [.. rows.Select(row => Place(row, false)), Place("...", true)], false), resetsAddContainer: true);
    }

    static string Look(SortPuzzleState state) =>
        string.Join(' ', state.Containers.SkipLast(1).Select(bolt => string.Concat(bolt.Pieces.Select(nut => nut.IsHidden ? "?" : $"{nut.ColorId}"))));

    static PutResult Move(SortPuzzleState state, int from, int to)
    {
        Assert.NotNull(state.PickTop(state.Containers[from]));
        return state.PutSelected(state.Containers[to]);
    }

    [Theory]
    [InlineData("122. ....", "1 22", "equal nuts follow")]
    [InlineData("1222 .2..", "1222 2", "a bolt's own nut goes back", 1, 1)]
    [InlineData("1222 332.", "122 3322", "as many as have room")]
    [InlineData("12.. 3...", "12 3", "another colour refuses it")]
    public void A_nut_goes_where_it_fits(string before, string after, string why, int from = 0, int to = 1)
    {
        var state = Build(before);
        Move(state, from, to);
        Assert.True(Look(state) == after, $"{why}: {Look(state)}");
        Assert.False(state.HasSelection);
    }

    [Theory]
    [InlineData("12 21 33", true)]
    [InlineData("12. 32. 113", false)]
    [InlineData("12 21 33 ..", false)]
    [InlineData("11. 22. ...", true, "going to an empty bolt gains nothing")]
    [InlineData("22 .... (11) (11)", false, "they can be done on the empty bolt only")]
    [InlineData("11. 22. (..)", true, "nothing can be done there")]
    [InlineData("[111.] [...]", false, "they fill the shorter bolt only")]
    [InlineData("[111] [1...]", false, "the shorter bolt isn't done with three of four")]
    [InlineData("11 22", false, "it is solved")]
    public void The_puzzle_is_stuck_when_no_move_gains_anything(string bolts, bool isStuck, string why = "") =>
        Assert.True(isStuck == Build(bolts).IsStuck, $"{bolts}: {why}");

    [Fact]
    public void A_move_is_taken_back_as_a_whole_with_a_lifted_nut()
    {
        var state = Build("122. .... 3...");
        Move(state, 0, 1);
        state.PickTop(state.Containers[2]);
        Assert.Equal(3, state.Revert().Count);
        Assert.Equal("122  3", Look(state));
        Assert.Equal(0, state.MoveCount.CurrentValue);
        Assert.Empty(state.Revert());
    }

    [Fact]
    public void Hidden_nuts_of_one_color_are_revealed_together_and_stay_revealed_after_undo()
    {
        var state = Build("1223 ....", hidden: true);
        Assert.Equal("???3 ", Look(state));
        Move(state, 0, 1);
        Assert.Equal("?22 3", Look(state));
        state.Revert();
        Assert.Equal("?223 ", Look(state));
        state.ResetToInitialLayout();
        Assert.Equal("???3 ", Look(state));
    }

    [Fact]
    public void A_completed_bolt_cannot_be_changed_and_the_last_one_solves_the_puzzle()
    {
        var state = Build("11. 1..");
        Assert.False(state.IsSolved);
        Move(state, 1, 0);
        Assert.True(state.IsSolved);
        Assert.Null(state.PickTop(state.Containers[0]));
    }

    [Fact]
    public void The_extra_bolt_can_be_extended_and_is_removed_by_a_restart()
    {
        var state = Build("12. 3..");
        var extra = state.AddContainer!;
        Assert.False(SortPuzzleState.CanPut(state.Containers[0].Top!, extra));
        state.AddSlot();
        Assert.True(Move(state, 0, 2).IsMove);
        Assert.True(extra.IsFull);
        Assert.False(extra.IsComplete);
        state.ResetToInitialLayout();
        Assert.Equal((0, "12 3"), (extra.Capacity, Look(state)));
    }
}
