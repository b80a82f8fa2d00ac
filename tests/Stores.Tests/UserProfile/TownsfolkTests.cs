using LocalBackend;
using ZQ.AWS;

namespace Ostra.Tests.Profile;

public sealed class TownsfolkTests : OnlineTest
{
    protected override BackendSettings BackendSettings => base.BackendSettings with { Townsfolk = 60 };

    /// <summary>Players can see the power of each courier in another player's team.</summary>
    [Fact]
    public void A_team_has_at_least_the_power_of_its_couriers() => Play(async () =>
    {
        AwsClient.SetUp(CloudStorageClientSettings.Config with { MaxRetryCount = 0 });
        foreach (var other in Backend.Town.Players.All.Where(player => player.Account is null).ToList())
        {
            await Bus.PublishAsync(new LoadUserDeckAction(other.Id));
            var couriers = DeckStore.Instance.OtherUserDeck;
            Assert.NotEmpty(couriers);
            Assert.InRange(couriers.Sum(courier => courier.Status.Power!.TotalPower), 1, other.Profile.DeckPower + couriers.Count);
        }
    });
}
