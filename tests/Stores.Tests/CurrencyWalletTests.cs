namespace Ostra.Tests;

/// <summary>Whatever goes wrong on the way, the player gets each reward once and pays each price once.</summary>
public sealed class CurrencyWalletTests : OnlineTest
{
    static readonly RewardRouteKey Route = new(RewardRoute.LoginBonus, 1);

    static RewardEntry Bonus(int amount) => Gems(amount, item => RewardKeyFactory.ForLoginBonus(1, 1, item));
    static RewardEntry Mission(int id, int amount) => Gems(amount, item => RewardKeyFactory.ForMissionReward(MissionCategory.Main, id, item));
    static RewardEntry Gems(int amount, Func<ItemAmount, RewardKey> key) => RewardEntryFactory.Create(new(ItemType.FreeCoin, amount), Route, 0, key);
    static Task Grant(params RewardEntry[] rewards) => Bus.PublishAsync(new AcquireServerCurrencyAction(rewards));
    static Task Pay(params ItemAmount[] price) => Bus.PublishAsync(new SpendCurrencyAction(price));

    [Fact]
    public void Recurring_rewards_are_granted_each_time_and_others_once() => Play(async () =>
    {
        await Grant(Bonus(50), Bonus(50));
        await Grant(Bonus(50));
        await Grant(Mission(1, 10), Mission(2, 10));
        var twice = await Assert.ThrowsAsync<DuplicateFreeCoinException>(() => Grant(Mission(2, 10)));
        await Grant(Mission(2, 10), Mission(3, 10));

        Assert.Equal((180, 180), (Wallet.FreeCoin.CurrentValue, Wallet.TotalCoin.CurrentValue));
        Assert.Equal("25025", twice.Code);
    });

    [Theory]
    [InlineData("/api/afc", Loss.Request)]
    [InlineData("/api/afc", Loss.Answer)]
    [InlineData("/api/rvfc", Loss.Request)]
    [InlineData("/api/rvfc", Loss.Answer)]
    public void An_interrupted_grant_is_completed_by_the_next_try(string operation, Loss loss) => Play(async () =>
    {
        foreach (var reward in new[] { Bonus(50), Mission(7, 30) })
        {
            var before = Wallet.FreeCoin.CurrentValue;
            Connection.Lose(operation, loss);
            await Assert.ThrowsAsync<BackendErrorException>(() => Grant(reward));
            await Grant(reward);
            Assert.Equal(before + reward.Item.Amount, Wallet.FreeCoin.CurrentValue);
        }
    });

    [Fact]
    public void Free_gems_go_first_and_a_price_is_paid_as_a_whole_or_not_at_all() => Play(async () =>
    {
        await Grant(Bonus(50));
        Bus.Publish(new AcquireOstraCoinAction(new RewardEntry(new(ItemType.OstraCoin, 100), Route)));

        await Pay(new(ItemType.AllCoin, 20), new(ItemType.OstraCoin, 60));
        Assert.Equal((30, 40), (Wallet.TotalCoin.CurrentValue, Wallet.OstraCoin.CurrentValue));

        await Assert.ThrowsAsync<GameException>(() => Pay(new(ItemType.AllCoin, 20), new(ItemType.OstraCoin, 60)));
        await Assert.ThrowsAsync<BackendErrorException>(() => Pay(new(ItemType.AllCoin, 31), new(ItemType.OstraCoin, 10)));
        Assert.Equal((30, 40), (Wallet.TotalCoin.CurrentValue, Wallet.OstraCoin.CurrentValue));
    });
}
