using Ostra.Data;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// Gifts for trouble that the game has caused, to everybody or to this player alone. They go to the gift box in the same
/// moment in which they count as received; the backend hears of a personal one afterwards, as often as it takes.
/// </summary>
public static class CompensationActions
{
    /// <summary>What the backend says to one that it has noted already.</summary>
    const int AlreadyReceived = 25041;

    public static void ReceiveCompensations()
    {
        var received = CompensationAPI.GetReceivedIds();
        var due = CompensationMasterAPI.GetAvailableCompensations().FindAll(gift => !received.Contains(gift.RewardId));
        if (due.Count > 0) Give(due, RewardRoute.Compensation, RewardKeyFactory.ForCompensation, () => CompensationAPI.AddReceived(due.Select(gift => gift.RewardId)));
    }

    /// <param name="account">As the backend has just told it.</param>
    public static async Task ReceivePersonalCompensationsAsync(UserInformationModel account, CancellationToken cancellation)
    {
        List<OapRewardDto> offered = [.. account.Compensations.Where(gift => TimeUtility.IsWithinPeriodForVersion(gift.StartDate, gift.EndDate, gift.VersionIos, gift.VersionAndroid))];
        var known = PersonalCompensationAPI.GetCompensationIds();
        var due = offered.FindAll(gift => !known.Contains(gift.RewardId));
        if (due.Count > 0)
            Give(due, RewardRoute.PersonalCompensation, RewardKeyFactory.ForPersonalCompensation, () => PersonalCompensationAPI.AddCompensationIds(due.Select(gift => gift.RewardId)));

        var pending = PersonalCompensationAPI.GetUntrackedCompensationIds();
        // What isn't offered any more has been noted.
        PersonalCompensationAPI.MarkTracked([.. pending.Except(offered.Select(gift => gift.RewardId))]);
        await TellAsync([.. pending.Intersect(offered.Select(gift => gift.RewardId))], cancellation);
    }

    static async Task TellAsync(int[] ids, CancellationToken cancellation)
    {
        if (ids.Length == 0) return;
        try
        {
            await GameApi.Instance.ReceiveCompensation(ids, cancellation);
        }
        catch (BackendErrorException noted) when (noted.ErrorCode == AlreadyReceived) { }
        catch (Exception unsent)
        {
            Log.Warning($"receipt of compensations is told next time: {unsent.Message}");
            return;
        }
        PersonalCompensationAPI.MarkTracked(ids);
    }

    static void Give(List<OapRewardDto> gifts, RewardRoute route, Func<int, ItemAmount, RewardKey> key, Action note) => RecordStore.Instance.Together(() =>
    {
        GiftBoxStore.Put(
        [
            // These two mark that something was granted elsewhere.
            .. from gift in gifts
            where (ItemType)gift.ItemType is not (ItemType.StageClear or ItemType.StageAllClear)
            let item = new ItemAmount((ItemType)gift.ItemType, gift.ItemAmount, $"{gift.ItemId}")
               select new GiftItemDto(item, new(route, gift.RewardId), gift.Message, gift.ValidateId, RewardEntryFactory.IsServerCurrency(item.Type) ? key(gift.RewardId, item) : null),
        ]);
        note();
    });
}
