/*
 * Checks that a weighted draw follows the weights, leaves out an entry of weight zero and gives
 * null for an empty pool.
 */
using Shared.Utility;

namespace Shared.Tests.Utility;

public sealed class WeightedLotteryTests : ToolkitTest
{
    [Fact]
    public void Entries_are_drawn_in_proportion_to_their_weight()
    {
        WeightedEntry<string>[] pool = [new("never", 0, 0), new("often", 1, 60), new("seldom", 2, 10), new("sometimes", 3, 30)];
        var drawn = WeightedLottery<WeightedEntry<string>>.DrawMany(100_000, pool, new Dice(7)).CountBy(e => e!.Value).ToDictionary();
        Assert.DoesNotContain("never", drawn.Keys);
        Assert.Equal(60_000, drawn["often"], 800d);
        Assert.Equal(30_000, drawn["sometimes"], 800d);
        // Weight 10 of 100 in total makes 10,000 of 100,000 draws, give or take 500.
        Assert.Equal(10_000, drawn["seldom"], 500d);
        Assert.Null(WeightedLottery<WeightedEntry<string>>.DrawOne([]));
    }
}
