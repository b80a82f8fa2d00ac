namespace Ostra.Tests.Players;

public sealed class StaminaStoreTests : StoresTest
{
    const int Full = 60, Interval = 300;
    static StaminaStore Store => StaminaStore.Instance;

    public StaminaStoreTests()
    {
        StatusAPI.SetStaminaCount(Full);
        Store.Initialize();
    }

    (int, long) State => (Store.Stamina.CurrentValue, Store.RecoveryRemainingSeconds.CurrentValue);

    [Fact]
    public void Stamina_comes_back_one_by_one_whether_the_game_runs_or_not()
    {
        Bus.Publish(new UseStaminaAction(2, 1001));
        Assert.Equal((Full - 2, Interval), State);
        for (var second = 0; second < Interval; second++)
        {
            Pass(1);
            Bus.Publish(new StaminaTickAction());
        }
        Assert.Equal((Full - 1, Interval), State);
        Pass(100);
        Bus.Publish(new AddStaminaAction(-1));   // the countdown goes on where it was
        Assert.Equal((Full - 2, Interval - 100), State);
        Pass(Interval);
        Reload();
        Bus.Publish(new RefreshStaminaAction());
        Assert.Equal((Full - 1, Interval - 100), State);
        Pass(10 * Interval);
        Bus.Publish(new RefreshStaminaAction());
        Assert.Equal((Full, 0L), State);
    }

    /// <summary>No frames run meanwhile, so the countdown stands still, too.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(Interval - 1)]
    public void Stamina_that_comes_back_while_the_computer_sleeps_is_added_at_the_next_tick(int secondsBefore)
    {
        Bus.Publish(new UseStaminaAction(50, 1001));
        for (var second = 0; second < secondsBefore; second++)
        {
            Pass(1);
            Bus.Publish(new StaminaTickAction());
        }
        Pass(36 * Interval);
        Bus.Publish(new StaminaTickAction());
        Assert.Equal((Full - 50 + 36, Interval - secondsBefore), State);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(100)]
    [InlineData(7 * Interval + 20)]
    public void The_notification_about_full_stamina_comes_when_it_is_full(int secondsBefore)
    {
        Bus.Publish(new UseStaminaAction(30, 1001));
        Pass(secondsBefore);
        Bus.Publish(new RefreshStaminaAction());
        LocalNotifications.ScheduleAll();
        var notice = Notifications.Scheduled.Single(notice => notice.Title == CommonTexts.GetText("push_stamina_recovery_title"));
        Pass((long)Math.Round((notice.Due - DateTimeOffset.UtcNow).TotalSeconds / 10) * 10 - 10);
        Bus.Publish(new RefreshStaminaAction());
        Assert.Equal((Full - 1, 10), State);
    }

    [Fact]
    public void Stamina_above_the_maximum_is_kept_and_pauses_the_recovery()
    {
        Bus.Publish(new UseStaminaAction(20, 1001));
        Pass(Interval * 20);
        Bus.Publish(new AddStaminaAction(Full));
        Assert.Equal((2 * Full, 0L), State);
        Bus.Publish(new AddStaminaAction(-Full));
        Bus.Publish(new AddStaminaAction(5));
        Bus.Publish(new UseStaminaAction(3, 1001));
        Pass(Interval * 3);
        Bus.Publish(new StaminaTickAction());
        Bus.Publish(new RefreshStaminaAction());
        Assert.Equal((Full + 2, 0L), State);
        Bus.Publish(new UseStaminaAction(3, 1001));
        Assert.Equal((Full - 1, Interval), State);
    }

    [Fact]
    public void A_clock_that_was_ahead_neither_adds_stamina_nor_stops_the_recovery()
    {
        Pass(400 * 24 * 3600);
        Bus.Publish(new UseStaminaAction(10, 1001));
        Pass(-400 * 24 * 3600);
        Restart();
        Store.Initialize();
        Assert.Equal(Full - 10, State.Item1);
        Pass(CommonConstants.GetInt("stamina_recovery_interval"));
        Store.Initialize();
        Assert.Equal(Full - 9, State.Item1);
    }

    [Fact]
    public void Stamina_that_came_while_the_clock_was_ahead_is_not_added_again()
    {
        Bus.Publish(new UseStaminaAction(20, 1001));
        foreach (var (minutes, stamina) in new[] { (25, 5), (-25, 5), (25, 5), (-20, 5), (20, 5), (5, 6) })
        {
            Pass(minutes * 60);
            Restart();
            Store.Initialize();
            Assert.Equal(Full - 20 + stamina, State.Item1);
        }
    }

    [Fact]
    public void Video_ads_for_stamina_are_counted_until_the_next_game_day()
    {
        var asked = Hear(Store.RecoveryRequested);
        Bus.Publish(new SetStaminaAdCountAction(2));
        Bus.Publish(new RequestStaminaRecoveryAction(StaminaRecoveryOrigin.StageDetail, 1001));
        Pass(24 * 3600);
        Bus.Publish(new RequestStaminaRecoveryAction(StaminaRecoveryOrigin.Header, 0));
        Assert.Equal([(2, 1001, StaminaRecoveryOrigin.StageDetail), (0, 0, StaminaRecoveryOrigin.Header)], asked);
    }
}
