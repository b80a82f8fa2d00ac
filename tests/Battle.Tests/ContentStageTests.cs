namespace Ostra.InGame;

public sealed class ContentStageTests : BattleTest
{
    /// <summary>How often players win is tuned by content/master/stages/tune.py. This only checks that every stage can be won.</summary>
    [Fact]
    public void Every_stage_of_the_content_can_be_won()
    {
        Assert.All(ContentStage.All().Concat(ContentStage.OfEvents()), stage =>
        {
            // More than enough moves and power: what remains is whether the targets can be reached on this board.
            Assert.True(Enumerable.Range(1, 5).Any(seed => stage.Play(seed, stage.ExpectedPower * 3, 99) is { Score: > 0 }), $"stage {stage.Id}");
        });
    }
}
