/*
 * Plays the scripted moves of stages 1001 to 1003 on boards built from the master data, and checks
 * that they give what the lesson needs. Two more tests compare the hint with the highlighted
 * pieces, and the tutorial pages of later stages with what their boards contain. BattleTest gives
 * each test new models.
 */
namespace Ostra.InGame;

/// <summary>The first stages show the player what to do, so nothing else may happen on their boards.</summary>
public sealed class LessonTests : BattleTest
{
    static ScreenlessBattle Lesson(int stageId, int seed) => new(() => Setup(stageId), seed);

    static StageSetup Setup(int stageId)
    {
        var stage = StageMasterAPI.BuildMapStageParameter(stageId, true);
        return StageSetupBuilder.Build(stage, new(StageType.Normal, stageId), $"{stageId}", "", [Team.Default()]);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void The_first_lesson_makes_a_line_of_three(int seed)
    {
        using var battle = Lesson(1001, seed);
        Assert.True(battle.Board.IsFirstTutorialPlay);
        Assert.Equal(battle.Setup.Targets[0].Color, battle.Board.PieceAt(new(2, 2))!.Color);
        battle.Play(new(new(2, 2), SwipeDirection.Right));
        // The line is the only match: nothing that falls in afterwards may start a second one.
        Assert.Equal(1, ScoreModel.Instance.MaxChain);
    }

    [Fact]
    public void The_second_lesson_makes_a_kick_and_fires_it()
    {
        using var battle = Lesson(1002, 1);
        AssertOnlyMove(battle, new(4, 2), SwipeDirection.Left);
        battle.Play(new(new(4, 2), SwipeDirection.Left));
        // The moved piece completes a column of four from (3, 1) to (3, 4), and the kick is found
        // in its lowest cell.
        Assert.Equal(PieceType.KickHorizontal, battle.Board.PieceAt(new(3, 4))!.Type);
        Assert.Equal(1, ScoreModel.Instance.MaxChain);
        // Has to be fetched before the next move, since another piece may lie in this cell
        // afterwards.
        var kick = battle.Board.PieceAt(new(3, 4))!;
        AssertOnlyMove(battle, new(4, 5), SwipeDirection.Down);
        battle.Play(new(new(4, 5), SwipeDirection.Down));
        Assert.DoesNotContain(kick, battle.Board.Pieces);
    }

    [Fact]
    public void The_third_lesson_fills_a_gauge_and_puts_a_skill_piece_on_the_board()
    {
        using var battle = Lesson(1003, 1);
        battle.Play(new(new(4, 3), SwipeDirection.Down));
        Assert.Equal(PieceType.CharaSkill, battle.Board.PieceAt(new(3, 2))!.Type);
    }

    /// <summary>After any other move, the lesson would go on to explain pieces that aren't there, and the player could move nothing.</summary>
    static void AssertOnlyMove(ScreenlessBattle battle, BoardCell cell, SwipeDirection way)
    {
        var grid = battle.Board.Snapshot();
        Assert.Equal([way], Enum.GetValues<SwipeDirection>().Where(other => battle.Board.IsMatchingSwap(cell, cell + other.ToOffset(), grid)));
    }

    [Theory]
    [InlineData(1001, "3,0 3,1 2,2")]
    [InlineData(1002, "3,1 4,2 3,3 3,4")]
    public void A_hint_shows_the_move_that_the_lesson_highlights(int stageId, string cells)
    {
        using var battle = Lesson(stageId, 1);
        BoardCell[] lit = [.. cells.Split(' ').Select(cell => new BoardCell(cell[0] - '0', cell[2] - '0'))];
        Publish(new HighlightPiecesMessage(true, [.. lit.Select(cell => battle.Board.PieceAt(cell)!.Id)]));
        // The order of the pieces doesn't matter, but strict makes an extra one fail.
        Assert.Equivalent(lit, battle.Board.FindSuggestedMove()!.Pieces.Select(piece => piece!.Cell), strict: true);
    }

    /// <summary>So players who take the stages in order have each thing explained once, where it is new.</summary>
    [Fact]
    public void Every_stage_explains_exactly_what_is_new_on_its_board()
    {
        var met = new HashSet<int>();
        // The stages must come in order, as met holds what the earlier ones have explained.
        foreach (var road in MapMasterAPI.GetStages(1, CountryType.Japan).Where(spot => spot.StageId > 1003).OrderBy(spot => spot.StageId))
        {
            var lessons = BoardLessons.Of(Setup(road.StageId));
            var pages = IngameTutorialMasterAPI.GetTutorialSteps(road.StageId, StageType.Normal).Select(page => page.TutorialId);
            // If a board has lessons 5 and 7, and 5 is already in met, the pages must be just 7.
            // The stage id is in both tuples so that a failure names the stage.
            Assert.Equal((road.StageId, string.Join(' ', pages)), (road.StageId, string.Join(' ', lessons.Except(met))));
            met.UnionWith(lessons);
        }
        // The other way round: a page in the table that no board has called for fails here.
        Assert.Equal(IngameTutorialMasterAPI.GetTutorialEntities().Select(page => page.TutorialId).Order(), met.Order());
    }
}
