namespace Ostra.Tests.Safety;

// Whoever does the same again and again has everything at some time.
partial class SafetyTests
{
    /// <summary>What a purchase leaves behind also when it brings nothing.</summary>
    static readonly string[] Prices =
    [
        "paid gems", "free gems",
        nameof(UserDataStore.PlayerReceiptList), nameof(UserDataStore.PlayerShopCoinList), nameof(UserDataStore.PlayerDate),
    ];

    [Theory]
    [MemberData(nameof(Names))]
    public void Nobody_pays_for_nothing_however_often_they_do_it(string name)
    {
        var deed = Deeds.All.Single(deed => deed.Name == name);
        Begin();
        Run(() => deed.Need(Backend));
        var (before, gems) = (Settled(), Wallet.TotalCoin.CurrentValue);
        for (var time = 1; time <= 4; time++)
        {
            Try(deed, request: -1, Loss.None);
            var after = Settled();
            string[] changed = [.. after.Keys.Where(key => before.GetValueOrDefault(key) != after[key])];
            Assert.True(changed.Length == 0 || changed.Except(Prices).Any() || Wallet.TotalCoin.CurrentValue > gems,
                $"{name}, time {time}, costs and brings nothing:\n{Belongings.Difference(before, after)}");
            (before, gems) = (after, Wallet.TotalCoin.CurrentValue);
        }
    }
}
