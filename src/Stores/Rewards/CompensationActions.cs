using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// Gives compensations to the player. They are put into the gift box and marked as received in one
/// transaction. The backend is told about personal ones afterwards, again and again until that succeeds.
/// </summary>
public static class CompensationActions
{
    static CompensationStore Store => CompensationStore.Instance;

    public static Task ReceiveCompensationsAsync(CancellationToken cancellation)
    {
        EventBus.Instance.Publish(new LoadCompensationsAction());
        if (Store.Compensations.Count > 0)
            RecordStore.Instance.InTransaction(() =>
            {
                GiftBoxStore.Put(Store.Entries);
                EventBus.Instance.Publish(new MarkCompensationsReceivedAction(Store.Compensations));
            });
        return Task.CompletedTask;
    }

    /// <param name="dto">The account as the backend has just returned it.</param>
    public static async Task ReceivePersonalCompensationsAsync(UserInformationModel dto, CancellationToken cancellation)
    {
        await EventBus.Instance.PublishAsync(new LoadPersonalCompensationsAction(dto), cancellation);
        var due = Store.Compensations;
        if (due.Count == 0) return;
        RecordStore.Instance.InTransaction(() =>
        {
            GiftBoxStore.Put(Store.Entries);
            PersonalCompensationAPI.AddCompensationIds(due.Select(gift => gift.RewardId));
        });
        await EventBus.Instance.PublishAsync(new ReceivePersonalCompensationsAction(due), cancellation);
    }
}
