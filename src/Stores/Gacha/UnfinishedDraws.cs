using System.Globalization;

namespace Ostra.Stores;

/// <summary>
/// Draws whose price was asked for, but whose answer never came. If the backend has booked one, the player gets what was drawn;
/// otherwise it never happened. Asked whenever the player comes home, and before another draw.
/// </summary>
public static class UnfinishedDraws
{
    /// <param name="except">What is about to be paid anyway.</param>
    public static async Task FinishAsync(string except = "")
    {
        foreach (var payment in PaymentAPI.GetAll().Where(payment => payment.GachaId != 0 && payment.Purpose != except).ToList())
        {
            try
            {
                await FinishAsync(payment);
            }
            catch (BackendErrorException refused) when (refused.IsRefused)
            {
                // Never booked.
            }
            catch (GiftBoxFallbackException)
            {
                // Some of it waits in the gift box.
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
        var drawn = PaymentAPI.GetDrawn(payment);
        if (FesGachaMasterAPI.GetGachaDetailEntity(payment.GachaDetailId) is { } festival
            && FesGachaMasterAPI.GetFesGachaEntity(payment.GachaId) is { } fes)
        {
            await FesGachaStore.PayAsync(festival, drawn, payment, isRecall: true);
            if (payment.IsSettled) return;
            await FesGachaStore.Instance.HandOverAsync(festival, fes.FesGachaId, drawn, payment)
                .ThenAsync(() => ShowLater(FesGachaStore.Instance.LastResult!));
        }
        else if (GachaAPI.FindGacha(payment.GachaId, onlyOpen: false) is { } gacha
            && GachaAPI.FindDetailEntry(payment.GachaDetailId, gacha.GachaType) is { } detail)
        {
            await GachaAPI.PayAsync(detail, drawn, payment, isRecall: true);
            if (payment.IsSettled) return;
            ShowLater(GachaTopStore.Instance.LastPlayResult = GachaAPI.HandOver(gacha, detail, drawn, payment,
                () => GachaTopStore.Instance.Advance(detail)));
        }
    }

    /// <summary>Nobody has seen a film of it. The game may end again before the player is told.</summary>
    static void ShowLater(GachaDrawResultDto draw) =>
        Settings.Set(SettingKeys.UnseenDraws, PaymentAPI.Write([.. Read(SettingKeys.UnseenDraws), .. Came(draw)]));

    /// <summary>Of whoever could get no better only the coins have come.</summary>
    static IEnumerable<PatternEntity> Came(GachaDrawResultDto draw) => draw.Items.Select(item => new PatternEntity
    {
        ItemType = item.IsConverted ? (int)ItemType.OstraCoin : item.ItemType, ItemId = item.IsConverted ? 0 : item.ItemId,
        ItemVal = item.RewardVal,
    });

    static List<PatternEntity> Read(string key) => PaymentAPI.ReadDrawn(Settings.GetText(key));

    /// <summary>The player has it. If the game ends in the middle of the film, they see at home what it was.</summary>
    internal static void BeginFilm(GachaDrawResultDto draw)
    {
        Settings.Set(SettingKeys.DrawInFilm, PaymentAPI.Write(Came(draw)));
        Settings.Save();
    }

    /// <summary>Everything that came has been seen.</summary>
    public static void EndFilm() => Settings.Delete(SettingKeys.DrawInFilm);

    /// <summary>What has come late and the player hasn't been shown yet. Asking counts as showing.</summary>
    public static IReadOnlyList<RewardItemDto> TakeRestored()
    {
        List<PatternEntity> unseen = [.. Read(SettingKeys.UnseenDraws), .. Read(SettingKeys.DrawInFilm)];
        Settings.Delete(SettingKeys.UnseenDraws);
        EndFilm();
        return
        [
            .. unseen.GroupBy(thing => (thing.ItemType, thing.ItemId)).Select(kind => GiftBoxStore.Received(new(
                (ItemType)kind.Key.ItemType, kind.Sum(thing => thing.ItemVal), kind.Key.ItemId.ToString(CultureInfo.InvariantCulture)))),
        ];
    }
}
