namespace Ostra.Tests.Shops;

public sealed class BuyCounterTests
{
    [Theory]
    [InlineData(2, null, new[] { 10, 10, -10 }, new[] { 2, 12, 2 })]      // stops once at what can be paid
    [InlineData(0, null, new[] { 1, 1 }, new[] { 1, 2 })]                 // nothing can be paid
    [InlineData(9, 2, new[] { 1, 1, 10, -1 }, new[] { 2, 2, 2, 1 })]      // two are left
    [InlineData(5000, null, new[] { 998, 1 }, new[] { 999, 999 })]
    public void The_number_to_buy_stops_at_what_can_be_paid_and_what_is_left(int most, int? left, int[] steps, int[] counts)
    {
        var counter = new BuyCounter(most, left);
        Assert.Equal(counts, steps.Select(step =>
        {
            counter.Change(step);
            return counter.Count;
        }));
    }
}
