using System.Globalization;

namespace Ostra.Stores;

/// <summary>
/// Draws for which the backend was asked to take the price, but whose answer was lost. If it has taken the price, the player
/// gets the results; otherwise the draw is void. Checked when the player arrives on the home map, and before another draw.
/// </summary>
public static class UnfinishedDraws
{
    /// <param name="except">A draw that is about to be repeated anyway.</param>
    public static async Task FinishAsync(PaymentPurpose? except = null)
    {
        foreach (var payment in PendingPaymentAPI.GetAll().Where(payment => payment.GachaId != 0 && payment.Purpose != except?.Text).ToList())
        {
            try
            {
                await FinishAsync(payment);
            }
            catch (BackendErrorException refused) when (refused.IsRefused)
            {
                // The price was never taken.
            }
            catch (GiftBoxFallbackException)
            {
                // Some of the results are waiting in the gift box.
            }
            catch (Exception unanswered)
            {
                Log.Warning($"{payment.Purpose} is asked for again next time: {unanswered.Message}");
                return;
            }
        }
    }

    static async Task FinishAsync(PlayerPaymentRecord payment)
    {
        var drawn = PendingPaymentAPI.GetDrawn(payment);
        if (FesGachaMasterAPI.GetGachaDetailEntity(payment.GachaDetailId) is { } festival
            && FesGachaMasterAPI.GetFesGachaEntity(payment.GachaId) is { } fes)
        {
            await FesGachaStore.PayAsync(festival, drawn, payment, isRecall: true);
            if (PendingPaymentAPI.IsSettled(payment)) return;
            await FesGachaStore.Instance.HandOverAsync(festival, fes.FesGachaId, drawn, payment)
                .ThenAsync(() => SaveForLater(FesGachaStore.Instance.LastResult!));
        }
        else if (GachaAPI.FindGacha(payment.GachaId, onlyOpen: false) is { } gacha
            && GachaAPI.FindDetailEntry(payment.GachaDetailId, gacha.GachaType) is { } detail)
        {
            await GachaAPI.PayAsync(detail, drawn, payment, isRecall: true);
            if (PendingPaymentAPI.IsSettled(payment)) return;
            SaveForLater(GachaTopStore.Instance.LastPlayResult = GachaAPI.HandOver(gacha, detail, drawn, payment,
                () => GachaTopStore.Instance.Advance(detail)));
        }
    }

    /// <summary>Saves results that the player hasn't seen yet. The home map shows them, even if the game ends before that.</summary>
    static void SaveForLater(GachaDrawResultDto draw) =>
        Settings.Set(SettingKeys.UnseenDraws, StoredItems.Write([.. Read(SettingKeys.UnseenDraws), .. ReceivedItems(draw)]));

    /// <summary>What the player has actually received: coins for those that couldn't be improved any further.</summary>
    static IEnumerable<PatternEntity> ReceivedItems(GachaDrawResultDto draw) => draw.Items.Select(item => new PatternEntity
    {
        ItemType = item.IsConverted ? (int)ItemType.OstraCoin : item.ItemType, ItemId = item.IsConverted ? 0 : item.ItemId,
        ItemVal = item.RewardVal,
    });

    static List<PatternEntity> Read(string key) => StoredItems.Read(Settings.GetText(key));

    /// <summary>Saves the results while they are being presented. If the game ends during that, the home map shows them later.</summary>
    internal static void BeginPresentation(GachaDrawResultDto draw)
    {
        Settings.Set(SettingKeys.DrawInPresentation, StoredItems.Write(ReceivedItems(draw)));
        Settings.Save();
    }

    /// <summary>Called when the player has seen all results.</summary>
    public static void EndPresentation() => Settings.Delete(SettingKeys.DrawInPresentation);

    /// <summary>Returns the results that the player hasn't seen yet, and marks them as seen.</summary>
    public static IReadOnlyList<RewardItemDto> TakeRestored()
    {
        List<PatternEntity> unseen = [.. Read(SettingKeys.UnseenDraws), .. Read(SettingKeys.DrawInPresentation)];
        Settings.Delete(SettingKeys.UnseenDraws);
        EndPresentation();
        return
        [
            .. from item in unseen
               group item.ItemVal by (item.ItemType, item.ItemId) into kind
               let id = kind.Key.ItemId.ToString(CultureInfo.InvariantCulture)
               select GiftBoxStore.Received(new((ItemType)kind.Key.ItemType, kind.Sum(), id)),
        ];
    }
}
