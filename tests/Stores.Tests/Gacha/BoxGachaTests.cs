namespace Ostra.Tests.Gacha;

/// <summary>Every prize in a box can be drawn exactly as often as it is in there.</summary>
public sealed class BoxGachaTests : OnlineTest
{
    static BoxGachaStore Store => BoxGachaStore.Instance;

    [Fact]
    public void A_prize_box_gives_each_prize_once_and_the_main_one_unlocks_the_next_box() => Play(async () =>
    {
        var isReported = false;
        Store.Initialize(1);
        var all = Store.AllSlots.CurrentValue;
        var drawn = 0;
        Assert.NotEmpty(all);
        while (Store.RemainingSlots.CurrentValue.Any(slot => slot.Content.IsResetTarget))
        {
            Bus.Publish(new DrawBoxGachaAction(1, 10));
            var last = Store.LastDrawn.CurrentValue;
            drawn += last.Count;
            Connection.IsDown = drawn > 20;
            try
            {
                await BoxGachaActions.DrawAsync(1, 1, last);
            }
            catch (GiftBoxFallbackException)
            {
                // What the backend has to give waits until the connection is back.
                isReported = true;
            }
            var left = Store.RemainingSlots.CurrentValue.Count;
            Bus.Publish(new RebuildBoxGachaAction());
            Assert.Equal((all.Count - drawn, left), (left, Store.RemainingSlots.CurrentValue.Count));
        }
        Connection.IsDown = false;
        Assert.Equal(GiftBoxAPI.GetReceivable().Count > 0, isReported);
        Assert.True(Store.LastDrawn.CurrentValue[^1].Content.IsResetTarget);

        Bus.Publish(new AdvanceBoxGachaLapAction());
        Bus.Publish(new RebuildBoxGachaAction());
        Assert.Equal((2, Store.AllSlots.CurrentValue.Count), (Store.Lap.CurrentValue, Store.RemainingSlots.CurrentValue.Count));
    });

    [Fact]
    public void A_box_draw_without_enough_points_changes_nothing() => Play(async () =>
    {
        Store.Initialize(1);
        EventPoints.Add(EventKind.Marathon, 1, 250, new(RewardRoute.Debug));
        var full = Store.RemainingSlots.CurrentValue.Count;
        Dice.Shared.Seed(2);   // the top prize would end the draw before the points do
        await Assert.ThrowsAsync<InvalidOperationException>(() => BoxGachaActions.DrawForPointsAsync(EventKind.Marathon, 1, 3));
        Assert.Equal((250, full, 0), PointsSlotsAndDraws());
        await BoxGachaActions.DrawForPointsAsync(EventKind.Marathon, 1, 2);
        Assert.Equal((50, full - 2, 2), PointsSlotsAndDraws());

        static (long, int, int) PointsSlotsAndDraws() =>
            (EventPoints.Of(EventKind.Marathon, 1).CurrentValue, Store.RemainingSlots.CurrentValue.Count, BoxGachaHistoryAPI.GetAll().Count);
    });
}
