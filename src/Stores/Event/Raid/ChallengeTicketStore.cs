using System.Globalization;
using Ostra.InGame;
using Shared.Utility;

namespace Ostra.Stores;

public sealed record AcquireChallengeTicketAction(int RaidId, int Amount, RewardRouteKey Route);
public sealed record SpendChallengeTicketAction(int RaidId, int Amount, int StageId = 0);
public sealed record RefreshChallengeTicketAdCountAction;
/// <summary>Adds the tickets for watching an ad.</summary>
public sealed record ChallengeTicketAdRewardAction;

/// <summary>The tickets with which players challenge the boss of the raid that is on.</summary>
public sealed class ChallengeTicketStore : LazySingleton<ChallengeTicketStore>, IRefreshedStore
{
    readonly ReactiveProperty<int> _ticketCount = new(), _remainingAdRewardCount = new();

    public int MaxTicketCount { get; private set; }
    public int CurrentRaidId { get; private set; }
    public int TotalAcquiredCount => RaidAPI.Find(CurrentRaidId)?.TotalChallengeTicketCount ?? 0;
    public ReadOnlyReactiveProperty<int> TicketCount => _ticketCount;
    /// <summary>The number of ads that can still be watched today.</summary>
    public ReadOnlyReactiveProperty<int> RemainingAdRewardCount => _remainingAdRewardCount;
    /// <summary>Whether the player can watch an ad for tickets: one is left today, and there is room for the tickets.</summary>
    public Observable<bool> CanWatch => _remainingAdRewardCount.CombineLatest(_ticketCount,
        (left, _) => left > 0 && Holdings.RoomFor(ItemType.ChallengeTicket, CurrentRaidId) > 0);

    public void Initialize()
    {
        MaxTicketCount = RaidEventConstants.GetInt("challenge_ticket_max_count");
        CurrentRaidId = RaidMasterAPI.GetCurrentRaidBase()?.RaidId ?? 0;
        Refresh();
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<RefreshChallengeTicketAdCountAction>(OnRefreshAdCount);
        bus.Register<ChallengeTicketAdRewardAction>(OnAdReward);
        // No screen publishes these actions at present.
        bus.Register<AcquireChallengeTicketAction>(action => AcquireTickets(action.RaidId, action.Amount, action.Route));
        bus.Register<SpendChallengeTicketAction>(action => TrySpend(action.RaidId, action.Amount));
    }

    void IStore.Recount() => Refresh();
    void Refresh() => _ticketCount.Value = RaidAPI.Find(CurrentRaidId)?.ChallengeTicketCount ?? 0;

    /// <summary>Adds tickets up to the maximum. Players who haven't joined the raid yet join it.</summary>
    public void AcquireTickets(int raidId, int amount, RewardRouteKey route)
    {
        if (RaidAPI.GetOrCreate(raidId) is not { } raid) return;
        var gained = Math.Min(amount, Holdings.RoomFor(ItemType.ChallengeTicket, raidId));
        var after = raid.ChallengeTicketCount + gained;
        RecordStore.Instance.InTransaction(() =>
        {
            RaidAPI.SetChallengeTicketCount(raidId, after);
            RaidAPI.SetTotalChallengeTicketCount(raidId, raid.TotalChallengeTicketCount + gained);
        });
        Refresh();
        ActionLog.Send(ActionLogType.AcquireChallengeTicket,
            string.Create(CultureInfo.InvariantCulture, $"{raidId},{amount},{after},{route.Type},{route.SuffixText}"));
    }

    /// <summary>Spends tickets. If there are too few, takes none and returns false.</summary>
    public bool TrySpend(int raidId, int amount)
    {
        if (RaidAPI.Find(raidId) is not { } raid || raid.ChallengeTicketCount < amount) return false;
        var after = raid.ChallengeTicketCount - amount;
        RaidAPI.SetChallengeTicketCount(raidId, after);
        Refresh();
        ActionLog.Send(ActionLogType.SpendChallengeTicket, string.Create(CultureInfo.InvariantCulture, $"{raidId},{amount},{after}"));
        return true;
    }

    /// <summary>
    /// Takes the tickets for a battle, and remembers its stage as the player's last one. If the game ends before the battle begins,
    /// the tickets are refunded, so everything is saved together.
    /// </summary>
    /// <returns>False if there are too few tickets. None are taken then.</returns>
    public bool TryPayForStage(RaidStageEntity stage)
    {
        var isPaid = false;
        RecordStore.Instance.InTransaction(() =>
        {
            isPaid = TrySpend(stage.RaidId, stage.PlayTicketCount);
            if (!isPaid) return;
            LastInGameStateAPI.MarkPaid(stage.RaidStageId, StageType.Raid);
            RaidAPI.SetStayStage(stage.RaidId, stage.RaidStageId);
        });
        return isPaid;
    }

    void OnRefreshAdCount(RefreshChallengeTicketAdCountAction action) =>
        _remainingAdRewardCount.Value = RaidEventConstants.GetInt("movie_reward_ticket_daily_max_count") - WatchedAdRewardCountToday();

    int WatchedAdRewardCountToday()
    {
        if (RaidAPI.Find(CurrentRaidId) is not { } raid) return 0;
        if (TimeUtility.HasDayChangedSince(TimeUtility.ParseToSeconds(raid.WatchMovieRewardTicketCountResetDate)))
        {
            RaidAPI.SetWatchMovieRewardTicketCount(raid, 0);
            RaidAPI.ResetWatchMovieRewardTicketDate(raid);
        }
        return raid.WatchMovieRewardTicketCount;
    }

    void OnAdReward(ChallengeTicketAdRewardAction action)
    {
        // The ad only counts together with its tickets.
        RecordStore.Instance.InTransaction(() =>
        {
            AcquireTickets(CurrentRaidId, RaidEventConstants.GetInt("movie_reward_ticket_count"), new(RewardRoute.RaidAdReward));
            var watched = WatchedAdRewardCountToday();
            RaidAPI.SetWatchMovieRewardTicketCount(RaidAPI.Find(CurrentRaidId), watched + 1);
        });
        OnRefreshAdCount(new());
    }
}
