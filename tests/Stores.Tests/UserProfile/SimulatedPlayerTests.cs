using LocalBackend;
using ZQ.AWS;

namespace Ostra.Tests.Profile;

public sealed class SimulatedPlayerTests : OnlineTest
{
    const int RankingOfRaid = 22;

    protected override BackendSettings BackendSettings => base.BackendSettings with { SimulatedPlayerCount = 60 };

    [Fact]
    public void Rankings_searches_and_visits_show_the_same_about_a_player() => Play(async () =>
    {
        var rows = await GameApi.Instance.FetchRankingUserList(RankingOfRaid, 1, 5);
        Assert.NotEmpty(rows);
        foreach (var row in rows)
        {
            var found = await GameApi.Instance.SearchFriend(row.UserSubId);
            var host = await GameApi.Instance.FetchOtherUserInformation(row.UserSubId);
            var profile = Backend.Data.Players.All.Single(player => player.Id == row.UserSubId).Profile;
            Assert.Equal([(profile.Nickname, profile.Thumbnail, profile.Level, profile.Title, profile.DeckPower)], new[]
            {
                (row.Nickname, row.Thumbnail, row.Level, row.Emblem, row.DeckPower),
                (found.Nickname, found.Thumbnail, found.Level, found.Title, found.DeckPower),
                (host.Nickname, host.Thumbnail, host.Level, host.Title, host.DeckPower),
            }.Distinct());
        }
    });

    /// <summary>Players can see the power of each courier in another player's team.</summary>
    [Fact]
    public void A_team_has_at_least_the_power_of_its_couriers() => Play(async () =>
    {
        AwsClient.SetUp(CloudStorageClientSettings.Config with { MaxRetryCount = 0 });
        foreach (var other in Backend.Data.Players.All.Where(player => player.Account is null).ToList())
        {
            await Bus.PublishAsync(new LoadUserDeckAction(other.Id));
            var couriers = DeckStore.Instance.OtherUserDeck;
            Assert.NotEmpty(couriers);
            Assert.InRange(couriers.Sum(courier => courier.Status.Power!.TotalPower), 1, other.Profile.DeckPower + couriers.Count);
        }
    });
}
