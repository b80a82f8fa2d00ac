using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// Gives the player a draw from a prize box. A <see cref="GiftBoxFallbackException"/> tells that something of it can't come yet and waits
/// in the gift box.
/// </summary>
public static class BoxGachaActions
{
    /// <summary>
    /// Draws from the box on the table for points of its event. It ends early with the last prize that leads on, and only what came out is
    /// paid for.
    /// </summary>
    /// <exception cref="InvalidOperationException">There aren't enough points; nothing has happened.</exception>
    public static async Task DrawForPointsAsync(EventKind kind, int eventId, int count)
    {
        var store = BoxGachaStore.Instance;
        if (store is not { BoxGacha: { } box, BoxGachaCost: { } price }) return;
        EventBus.Instance.Publish(new DrawBoxGachaAction(box.BoxGachaId, count));
        var drawn = store.LastDrawn.CurrentValue;
        try
        {
            await DrawAsync(box.BoxGachaId, store.Lap.CurrentValue, drawn, () =>
            {
                if (!EventPoints.TrySpend(kind, eventId, price.CostItemVal * drawn.Count))
                    throw new InvalidOperationException("not enough event points");
            });
        }
        finally
        {
            // What couldn't be paid for is in the box again.
            EventBus.Instance.Publish(new RebuildBoxGachaAction());
        }
    }

    /// <param name="pay">Takes the price: it is paid, drawn and given in one moment, or nothing has happened.</param>
    public static Task DrawAsync(int boxGachaId, int drawLapCount, IReadOnlyList<BoxGachaSlotDto> drawn, Action? pay = null)
    {
        IReadOnlyList<BoxGachaResultItemDto> results = [];
        return PaidGoods.DeliverAsync(() =>
        {
            pay?.Invoke();
            PlayerMissionAPI.AddProgressByKey(MissionKeys.BoxGacha, boxGachaId, drawn.Count);
            results = BoxGachaResultStore.Instance.Apply(boxGachaId, drawLapCount, drawn);
            BoxGachaHistoryAPI.AddDraws(results, drawLapCount);
            BoxGachaHistoryAPI.CleanUpOld();
        }, () => [.. results.Where(result => result.RewardRoute is not null)
            .Select(result => RewardEntryFactory.Create(result.AcquiredItem, result.RewardRoute!, result.ValidateId,
            item => RewardKeyFactory.ForBoxGachaReward(boxGachaId, result.BoxEntry, drawLapCount, item)))]);
    }
}
