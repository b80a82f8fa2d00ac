using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Compensations for problems with the game, for all players or only for this one: which ones are due, and which ones were received.</summary>
public sealed class CompensationStore : LazySingleton<CompensationStore>, IStore
{
    /// <summary>The backend's error code if it already knows that the player has received a compensation.</summary>
    const int AlreadyReceivedErrorCode = 25041;

    /// <summary>The compensations that were found last.</summary>
    public IReadOnlyList<GiftItemDto> Entries { get; private set; } = [];
    /// <summary>Like <see cref="Entries"/>, but includes compensations that only mark that something was granted elsewhere.</summary>
    public IReadOnlyList<OapRewardDto> Compensations { get; private set; } = [];

    public void RegisterActions(EventBus bus)
    {
        bus.Register<LoadCompensationsAction>(OnLoad);
        bus.Register<MarkCompensationsReceivedAction>(action => CompensationAPI.AddReceived(action.Compensations.Select(gift => gift.RewardId)));
        bus.RegisterAsync<LoadPersonalCompensationsAction>(OnLoadPersonalAsync);
        bus.RegisterAsync<ReceivePersonalCompensationsAction>(OnReceivePersonalAsync);
    }

    void OnLoad(LoadCompensationsAction action)
    {
        var received = CompensationAPI.GetReceivedIds();
        Show(CompensationMasterAPI.GetAvailableCompensations().FindAll(gift => !received.Contains(gift.RewardId)),
            RewardRoute.Compensation, RewardKeyFactory.ForCompensation);
    }

    async Task OnLoadPersonalAsync(LoadPersonalCompensationsAction action, CancellationToken cancellation)
    {
        List<OapRewardDto> offered = [.. action.Account.Compensations.Where(gift => TimeUtility.IsWithinPeriodForVersion(gift.StartDate,
            gift.EndDate, gift.VersionIos, gift.VersionAndroid)).DistinctBy(gift => gift.RewardId)];
        var pending = PersonalCompensationAPI.GetUntrackedCompensationIds();
        // A compensation that is no longer offered needn't be reported: the backend has recorded it already, or its period is over.
        PersonalCompensationAPI.MarkTracked([.. pending.Except(offered.Select(gift => gift.RewardId))]);
        await TellAsync([.. pending.Intersect(offered.Select(gift => gift.RewardId))], cancellation);
        // In the meantime, another call may have given some of them.
        var known = PersonalCompensationAPI.GetCompensationIds();
        Show(offered.FindAll(gift => !known.Contains(gift.RewardId)), RewardRoute.PersonalCompensation,
            RewardKeyFactory.ForPersonalCompensation);
    }

    Task OnReceivePersonalAsync(ReceivePersonalCompensationsAction action, CancellationToken cancellation)
    {
        int[] ids = [.. action.Compensations.Select(gift => gift.RewardId)];
        PersonalCompensationAPI.AddCompensationIds(ids);
        return TellAsync(ids, cancellation);
    }

    static async Task TellAsync(int[] ids, CancellationToken cancellation)
    {
        if (ids.Length == 0) return;
        try
        {
            await GameApi.Instance.ReceiveCompensation(ids, cancellation);
        }
        catch (BackendErrorException noted) when (noted.ErrorCode == AlreadyReceivedErrorCode) { }
        catch (Exception unsent)
        {
            Log.Warning($"the backend will be told about received compensations next time: {unsent.Message}");
            return;
        }
        PersonalCompensationAPI.MarkTracked(ids);
    }

    void Show(List<OapRewardDto> due, RewardRoute route, Func<int, ItemAmount, RewardKey> key)
    {
        Compensations = due;
        Entries =
        [
            .. from gift in due
                   // These two mark that something was granted elsewhere.
               where (ItemType)gift.ItemType is not (ItemType.StageClear or ItemType.StageAllClear)
               let item = new ItemAmount((ItemType)gift.ItemType, gift.ItemAmount, $"{gift.ItemId}")
               select new GiftItemDto(item, new(route, gift.RewardId), gift.Message, gift.ValidateId,
                   key(gift.RewardId, item)),
        ];
    }
}
