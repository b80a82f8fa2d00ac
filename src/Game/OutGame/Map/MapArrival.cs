using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>Collects what has arrived for the player while they were away. A step that fails is repeated another time.</summary>
static class MapArrival
{
    public static async Task CollectAsync(CancellationToken token)
    {
        IdleEventModel.BringLastFinds();
        if (!StatusAPI.GetIsNoNeedUploadUserData())
            await Try(() => UserProfileActions.UpdateUserInformationAsync(token));
        // Call the store directly: after a request through the event bus, the player would be told about a failure.
        await Try(() => FriendStore.Instance.FetchListAsync(token));
        await Try(() => UnfinishedDraws.FinishAsync());
        await Try(UnfinishedPurchases.FinishAsync);
        await Try(() => RankingRewards.PayAsync(token));
        await Try(() => CompensationActions.ReceiveCompensationsAsync(token));
        UserInformationModel? account = null;
        await Try(async () => account = await GameApi.Instance.FetchUserInformation(token));
        if (account is null) return;
        await Try(() => CompensationActions.ReceivePersonalCompensationsAsync(account, token));
        await Try(() => OfferWallRewardActions.ReceiveAsync(account, token));
        await Try(() => ExternalPaymentRewardActions.ReceiveAsync(account, token));
    }

    static async Task Try(Func<Task> step)
    {
        try
        {
            await step();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Warning($"a step after the arrival on the map failed: {failure.Message}");
        }
    }
}
