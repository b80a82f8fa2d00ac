namespace Ostra.Tests.Safety;

// This part: a player who repeats an action until there is nothing more to get.
partial class InterruptedActionTests
{
    /// <summary>What a purchase changes even if it brings nothing.</summary>
    static readonly string[] Prices =
    [
        "paid gems", "free gems",
        nameof(UserDataStore.PlayerReceiptList), nameof(UserDataStore.PlayerShopCoinList), nameof(UserDataStore.PlayerDate),
    ];

    [Theory]
    [MemberData(nameof(Names))]
    public void A_repeated_action_never_costs_something_for_nothing(string name)
    {
        var action = PlayerActions.All.Single(action => action.Name == name);
        Begin();
        Run(() => action.Prepare(Backend));
        var before = Settled();
        var gems = Wallet.TotalCoin.CurrentValue;
        for (var time = 1; time <= 4; time++)
        {
            Try(action, request: -1, Loss.None);
            var after = Settled();
            string[] changed = [.. after.Keys.Where(key => before.GetValueOrDefault(key) != after[key])];
            Assert.True(changed.Length == 0 || changed.Except(Prices).Any() || Wallet.TotalCoin.CurrentValue > gems,
                $"{name}, time {time}, costs and brings nothing:\n{PlayerSnapshot.Difference(before, after)}");
            before = after;
            gems = Wallet.TotalCoin.CurrentValue;
        }
    }
}
