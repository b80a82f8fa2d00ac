namespace Ostra.Stores;

/// <summary>Gives the player a draw from a prize box.</summary>
public static class BoxGachaActions
{
    /// <param name="pay">Takes the price: it is paid, drawn and given in one moment, or nothing has happened.</param>
    /// <exception cref="GiftBoxFallbackException">The player has everything, but some of it waits in the gift box.</exception>
    public static Task DrawAsync(int boxGachaId, int drawLapCount, IReadOnlyList<BoxGachaSlotDto> drawn, Action? pay = null)
    {
        IReadOnlyList<BoxGachaResultItemDto> results = [];
        return PaidGoods.DeliverAsync(() =>
        {
            pay?.Invoke();
            results = BoxGachaResultStore.Instance.Apply(boxGachaId, drawLapCount, drawn);
            BoxGachaHistoryAPI.AddDraws(results, drawLapCount);
            BoxGachaHistoryAPI.CleanUpOld();
        }, () => [.. results.Where(result => result.RewardRoute is not null).Select(result => RewardEntryFactory.Create(result.AcquiredItem, result.RewardRoute!, result.ValidateId,
            item => RewardKeyFactory.ForBoxGachaReward(boxGachaId, result.BoxEntry, drawLapCount, item)))]);
    }
}
