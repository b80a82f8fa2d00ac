/*
 * Pins down which cells SkillRangeCalculator yields for a shape and an origin, and which pieces a
 * recolouring skill picks. The range tests call the calculator directly and need no battle. The
 * recolouring test opens a battle and fills the shared inventory first, then builds a skill piece
 * and reads its ChangeMap.
 */
namespace Ostra.InGame;

public sealed class SkillRangeTests : BattleTest
{
    [Theory]
    [InlineData(SkillShape.Square9, 0, 0, 4, 4)]
    [InlineData(SkillShape.Cross15, 0, 0, 15, 15)]
    [InlineData(SkillShape.CrossDiagonal9, 3, 3, 12, 9)]
    [InlineData(SkillShape.Horizontal24, 3, 3, 23, 23)]
    [InlineData(SkillShape.Vertical24, 3, 3, 24, 24)]
    [InlineData(SkillShape.ModernCross, 3, 3, 48, 39)]
    [InlineData(SkillShape.GearFourRect, 3, 3, 40, 36)]
    [InlineData(SkillShape.HeartSmall, 3, 4, 32, 32)]
    [InlineData(SkillShape.HeartSmall, 3, 3, 26, 26)]
    [InlineData(SkillShape.HeartBig, 3, 3, 33, 33)]
    [InlineData(SkillShape.EggBig, 3, 3, 36, 36)]
    [InlineData(SkillShape.SnowflakeBumpy, 3, 3, 37, 37)]
    [InlineData(SkillShape.LampDoubleLine, 3, 5, 32, 32)]
    [InlineData(SkillShape.Stripe17, 3, 3, 16, 16)]
    [InlineData(SkillShape.Border33, 3, 3, 32, 32)]
    [InlineData(SkillShape.Circle37, 3, 3, 37, 37)]
    [InlineData(SkillShape.Checker13, 3, 3, 13, 13)]
    [InlineData(SkillShape.Rhombus13, 3, 3, 13, 13)]
    [InlineData(SkillShape.CrossDiagonal21, 3, 3, 21, 21)]
    [InlineData(SkillShape.EllipseVertical31, 3, 3, 31, 31)]
    [InlineData(SkillShape.CrossDiagonal33, 3, 3, 33, 33)]
    [InlineData(SkillShape.None, 3, 3, 0, 0)]
    [InlineData((SkillShape)87, 3, 3, 0, 0)]
    public void A_skill_shape_covers_as_many_cells_as_listed_and_none_off_the_board(SkillShape shape, int x, int y, int entries, int cells)
    {
        // Parts of a shape that fall off the board are dropped, not moved: Square9 at the corner
        // (0, 0) keeps only x and y from 0 to 1, so 4 cells of 9.
        var range = SkillRangeCalculator.CalculateRange(new(x, y), shape, null);
        // A range may name a cell twice, so both counts are pinned: CrossDiagonal9 gives 12
        // entries for 9 cells. Code that acts once per entry would act twice on some cells.
        Assert.Equal((entries, cells), (range.Count, range.Distinct().Count()));
        // This passes for an empty range, as with None and the undefined value 87, which must give
        // no cells instead of throwing.
        Assert.All(range, cell => Assert.True(BoardConstants.IsInside(cell)));
    }

    [Fact]
    public void The_columns_of_the_lamp_shape_shift_every_two_rows()
    {
        var range = SkillRangeCalculator.CalculateRange(new(3, 5), SkillShape.LampDoubleLine, null);
        // The comparison is ordered, so the cells of a row must also come from left to right.
        Assert.Equal([1, 2, 5, 6], range.Where(cell => cell.Y == 1).Select(cell => cell.X));
        Assert.Equal([0, 1, 4, 5], range.Where(cell => cell.Y == 2).Select(cell => cell.X));
    }

    [Fact]
    public void A_skill_that_turns_seven_pieces_green_never_picks_green_ones()
    {
        const int Wren = 10;
        using var battle = TextBoard.Battle("");
        DataContainers.Instance.PlayerData.PlayerCharacterInventoryList = [new() { Id = Wren, UniqId = Wren, Level = 1, SkillLevel = 1 }];
        // The picks may differ from run to run, so one pass would prove little.
        for (var time = 0; time < 20; time++)
        {
            var skill = new SkillPieceModel(Wren, [1], PieceColor.None, new(3, 3));
            // The returned cells are dropped; the checks below read ChangeMap after this call.
            skill.GetEffectCells();
            Assert.Equal(7, skill.ChangeMap.Count);
            Assert.All(skill.ChangeMap, change => Assert.NotEqual(change.Changed.Color, change.Old.Color));
        }
    }
}
