using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// Brings compensations to the player. They go to the gift box in the same moment in which they count as received; the backend
/// hears of a personal one afterwards, as often as it takes.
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

    /// <param name="dto">As the backend has just told it.</param>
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
