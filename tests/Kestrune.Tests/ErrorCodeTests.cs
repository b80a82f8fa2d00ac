using Kestrune;

namespace KestruneTests;

public sealed class ErrorCodeTests
{
    [Theory]
    [InlineData(7002, ErrorType.FriendAlreadyFriendError)]
    [InlineData("5041", ErrorType.ReceiveCompensationDuplicatedError)]
    [InlineData(-3, (ErrorType)(-3))]
    [InlineData("broken", ErrorType.UnknownError)]
    public async Task Every_error_code_but_zero_throws_without_a_retry(object code, ErrorType expected)
    {
        var backend = await ScriptedBackend.LoggedIn();
        backend.Refuses(code, "no");

        var refusal = await Assert.ThrowsAsync<KestruneException>(() => KestruneClient.FriendRequest(new("x")));

        Assert.Equal(expected, refusal.ErrorType);
        Assert.StartsWith($"errorCode: {(long)expected}, massage: no,lastTrack: Last Track Summary Request: Url: http://backend/api/frs", refusal.Message);
        Assert.Single(backend.Requests);
    }

    [Fact]
    public async Task Exceptions_about_rewards_name_the_ids_concerned()
    {
        var backend = await ScriptedBackend.LoggedIn();
        backend
            .Refuses(5023, "twice", """[{"atd":"a","acdt":"yesterday"},{"atd":"b"}]""")
            .Refuses(5025, "twice", """[{"atd":"a","rvdt":"today"}]""")
            .Refuses(5051, "", """[{"acvd":"x"}]""")
            .Refuses(5052)
            .Refuses(5071, "", """[{"trsc":"t"}]""")
            .Refuses(5072, "", """["t",5]""");

        var acquired = await Assert.ThrowsAsync<KestruneAcquireFreeCurrencyException>(() => KestruneClient.TrackGetFreeCurrency(new([])));
        var received = await Assert.ThrowsAsync<KestruneReceiveFreeCurrencyException>(() => KestruneClient.ReceiveFreeCurrency(new(null)));
        var wall = await Assert.ThrowsAsync<KestruneReceiveOfferWallRewardDuplicatedException>(() => KestruneClient.ReceiveOfferWallReward(new([])));
        var noWall = await Assert.ThrowsAsync<KestruneReceiveOfferWallRewardNotRegisteredException>(() => KestruneClient.ReceiveOfferWallReward(new([])));
        var paid = await Assert.ThrowsAsync<KestruneReceiveExternalPaymentRewardDuplicatedException>(
            () => KestruneClient.ReceiveExternalPaymentReward(new([])));
        var notPaid = await Assert.ThrowsAsync<KestruneReceiveExternalPaymentRewardNotRegisteredException>(
            () => KestruneClient.ReceiveExternalPaymentReward(new([])));

        Assert.Equal([("a", "yesterday"), ("b", "")], acquired.DuplicateFreeGems);
        Assert.Equal("errorCode: 5023, twice", acquired.Message);
        Assert.Equal([("a", "today")], received.DuplicateFreeGems);
        Assert.Equal([("x", "x")], wall.DuplicateRewards);
        Assert.Empty(noWall.NotRegisteredAchievedIds);
        Assert.Equal([("t", "t")], paid.DuplicateRewards);
        Assert.Equal(["t", "5"], notPaid.NotRegisteredTransactionIds);
    }
}
