/*
 * Tests how many draws a box gacha offers and which prizes it holds once its laps run out, using
 * plain numbers for the first and small master tables for the second.
 */
namespace Ostra;

public sealed class BoxGachaTests : RulesTest
{
    /// <summary>
    /// The result is the smallest of points / cost, draws left and the maximum: 1000 / 300 gives 3.
    /// A cost of 0 must not be divided by, and five billion points must not overflow an int.
    /// </summary>
    [Theory]
    [InlineData(1000, 300, 10, 5, 3)]
    [InlineData(1000, 300, 2, 5, 2)]
    [InlineData(100, 300, 10, 5, 0)]
    [InlineData(100, 0, 10, 5, 5)]
    [InlineData(5_000_000_000, 300, 10, 5, 5)]
    public void A_box_offers_as_many_draws_as_can_be_paid(long points, int cost, int left, int max, int count) =>
        Assert.Equal(count, BoxGachaMath.PlayableCount(points, cost, left, max));

    [Fact]
    public void The_last_lap_of_a_box_repeats()
    {
        // The last lap is the highest of this gacha's own rows, whatever their order: 3 here, not
        // the 9 of gacha 2.
        Master.Gacha.BoxTableList = [new() { BoxGachaId = 1, GachaLap = 3 }, new() { BoxGachaId = 1, GachaLap = 1 }, new() { BoxGachaId = 2, GachaLap = 9 }];
        Assert.Equal([false, true, true], new[] { 2, 3, 4 }.Select(lap => BoxGachaMath.IsAtLastLap(1, lap)));
        Master.Gacha.BoxTableList[0].BoxPtnTypeId = 5;
        Master.Gacha.BoxPatternList = [new() { PtnId = 5 }, new() { PtnId = 6 }];
        // Lap 4 has no row and falls back to lap 3, whose pattern type 5 matches one prize. Lap 1
        // has no pattern type set and so finds none.
        Assert.Equal([0, 1, 1], new[] { 1, 3, 4 }.Select(lap => BoxGachaAPI.GetPrizeEntitiesOfLap(1, lap).Count));
    }
}
