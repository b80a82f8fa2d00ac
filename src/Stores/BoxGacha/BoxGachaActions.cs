using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// Draws from a prize box and gives the player the prizes. Throws a <see cref="GiftBoxFallbackException"/> if some of them are still waiting in the gift box.
/// </summary>
public static class BoxGachaActions
{
    /// <summary>
    /// Draws from the current box and pays with the event's points. Unless this is the last kind of box, the
    /// draw ends early when the last top prize comes out. Only what was drawn is paid for.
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
            // Puts prizes that couldn't be paid for back into the box.
            EventBus.Instance.Publish(new RebuildBoxGachaAction());
        }
    }

    /// <param name="pay">Takes the price. It runs in the transaction that also saves the draw and gives the prizes.</param>
    public static Task DrawAsync(int boxGachaId, int drawLapCount, IReadOnlyList<BoxGachaSlotDto> drawn, Action? pay = null)
    {
        IReadOnlyList<BoxGachaResultItemDto> results = [];
        return PurchaseTransaction.DeliverAsync(Draw, () => [.. results.Where(result => result.RewardRoute is not null).Select(PrizeOf)]);

        void Draw()
        {
            pay?.Invoke();
            PlayerMissionAPI.AddProgressByKey(MissionKeys.BoxGacha, boxGachaId, drawn.Count);
            results = BoxGachaResultStore.Instance.Apply(boxGachaId, drawLapCount, drawn);
            BoxGachaHistoryAPI.AddDraws(results, drawLapCount);
            BoxGachaHistoryAPI.CleanUpOld();
        }
        RewardEntry PrizeOf(BoxGachaResultItemDto result) =>
            RewardEntryFactory.Create(result.AcquiredItem, result.RewardRoute!, result.ValidateId,
                item => RewardKeyFactory.ForBoxGachaReward(boxGachaId, result.BoxEntry, drawLapCount, item));
    }
}
