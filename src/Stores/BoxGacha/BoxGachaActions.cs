namespace Ostra.Stores;

/// <summary>Gives the player a draw from a prize box; what can't come yet waits in the gift box, and the player is told.</summary>
public static class BoxGachaActions
{
    /// <param name="pay">Takes the price: it is paid, drawn and given in one moment, or nothing has happened.</param>
    public static async Task DrawAsync(int boxGachaId, int drawLapCount, IReadOnlyList<BoxGachaSlotDto> drawn, Action? pay = null)
    {
        IReadOnlyList<BoxGachaResultItemDto> results = [];
        try
        {
            await PaidGoods.DeliverAsync(() =>
            {
                pay?.Invoke();
                results = BoxGachaResultStore.Instance.Apply(boxGachaId, drawLapCount, drawn);
                BoxGachaHistoryAPI.AddDraws(results, drawLapCount);
                BoxGachaHistoryAPI.CleanUpOld();
            }, () => [.. results.Where(result => result.RewardRoute is not null).Select(result => RewardEntryFactory.Create(result.AcquiredItem, result.RewardRoute!, result.ValidateId,
                item => RewardKeyFactory.ForBoxGachaReward(boxGachaId, result.BoxEntry, drawLapCount, item)))]);
        }
        catch (GiftBoxFallbackException waiting)
        {
            await waiting.ShowAsync();
        }
    }
}
