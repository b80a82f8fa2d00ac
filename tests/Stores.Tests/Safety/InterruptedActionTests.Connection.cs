namespace Ostra.Tests.Safety;

// This part: the connection breaks, and breaks again when the player repeats the action.
partial class InterruptedActionTests
{
    [Theory]
    [MemberData(nameof(Names))]
    public void An_action_is_safe_if_the_connection_breaks_twice_in_a_row(string name)
    {
        var action = PlayerActions.All.Single(action => action.Name == name);
        var (_, once) = Record(action);
        var count = _recorder.Requests;
        Try(action, request: -1, Loss.None);
        var twice = Settled();
        for (var request = 0; request < count; request++)
        {
            StartFrom(() => _start.PutBack(Files.Path(Book)));
            Begin();
            for (var time = 0; time < 2; time++) Try(action, request, Loss.Answer);
            _recorder.Lose(-1, Loss.None);
            if (IsWhole(Settled())) continue;
            Try(action, request: -1, Loss.None);
            var after = Settled();
            Assert.True(IsWhole(after), $"{name}, answer {request + 1} of {count} is lost twice. "
                + $"Differences to doing it once:\n{PlayerSnapshot.Difference(once, after)}"
                + $"\nand to doing it twice:\n{PlayerSnapshot.Difference(twice, after)}");
        }

        bool IsWhole(SortedDictionary<string, string> all) =>
            PlayerSnapshot.Difference(once, all) == "" || PlayerSnapshot.Difference(twice, all) == "";
    }

    /// <summary>A new version of the game has other prices, and starts before the payment is asked for again.</summary>
    [Theory]
    [InlineData("clocks from the shop")]
    [InlineData("a pack for gems")]
    [InlineData("the premium track of an event pass")]
    [InlineData("stamina for gems")]
    public void A_paid_purchase_without_an_answer_is_delivered_even_if_its_price_has_changed(string name)
    {
        var action = PlayerActions.All.Single(action => action.Name == name);
        var (_, after) = Record(action);
        StartFrom(() => _start.PutBack(Files.Path(Book)));
        Begin();
        Try(action, request: 0, Loss.Answer);
        RaisePrices(1);
        try
        {
            Assert.Equal("", PlayerSnapshot.Difference(after, Settled()));
        }
        finally
        {
            // All tests share the rows.
            RaisePrices(-1);
        }
    }

    static void RaisePrices(int difference)
    {
        var tables = DataContainers.Instance;
        foreach (var item in tables.Outgame.ShopItemList!) item.CostItemValue += difference;
        foreach (var pack in tables.Outgame.ShopPackList!) pack.CostItemValue += difference;
        foreach (var pass in tables.EventPass.PremiumEventPassList!) pass.Amount += difference;
        tables.Outgame.ParameterList!.First(row => row.Keyword == "recovery_stamina_coin_cost").Number += difference;
    }
}
