namespace Ostra.Tests.Events;

public sealed class SpecialPageTests : StoresTest
{
    static SpecialPageStore Store => SpecialPageStore.Instance;

    [Fact]
    public void The_page_counts_down_and_then_leads_to_what_is_open()
    {
        NowIs("2027-3-14 12:30:00");
        var pages = Hear(Store.PageShown);
        var timers = Hear(Store.TimerUpdated);
        Store.Initialize();
        Store.PublishPage();
        Bus.Publish(new RefreshSpecialPageTimerAction());
        Assert.Equal((true, 0, false), (pages[0].IsCountdown, pages[0].Buttons.Count, pages[0].IsSeen));
        Assert.Equal((2, 3, 29), (timers[0]!.Days, timers[0]!.Hours, timers[0]!.Minutes));

        Bus.Publish(new MarkSpecialPageSeenAction());
        Pass(3 * 24 * 3600);
        Store.Initialize();
        Store.PublishPage();
        Assert.Equal((false, true), (pages[1].IsCountdown, pages[1].IsSeen));
        var festival = pages[1].Buttons.Single(button => button.Kind == SpecialPageContentKind.Gacha);
        Assert.Equal((4101, false), (festival.TargetId, festival.IsLocked));
        // The next fair hasn't been seen yet.
        NowIs("2027-6-20 12:00:00");
        Store.Initialize();
        Store.PublishPage();
        Assert.False(pages[2].IsSeen);
    }

    [Fact]
    public void Fuel_is_only_spent_when_there_is_enough()
    {
        var store = GasolineStore.Instance;
        var running = IdleEventAPI.GetEvents()[0];
        NowIs(running.StartDate);
        store.Initialize();
        store.Acquire(running.IdleId, 3, new(RewardRoute.IdleIngame));
        Assert.False(store.Spend(running.IdleId, 5));
        Assert.True(store.Spend(running.IdleId, 2));
        Assert.Equal(1, store.Gasoline.CurrentValue);
    }
}
