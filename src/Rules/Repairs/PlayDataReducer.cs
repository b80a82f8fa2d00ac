namespace Ostra;

/// <summary>Histories only ever get longer. What is older than two months, or belongs to an event that has ended, goes.</summary>
public static class PlayDataReducer
{
    const int MonthsKept = 2;

    static readonly (ReduceState State, Func<bool> HasOldRows, Action Reduce)[] Stages =
    [
        (ReduceState.ReducedBoxGachaHistory, () => OldBoxGachas().Count > 0,
            () => Store.ChangeList(OldBoxGachas(), row => row.IsLogicalDeleted = true)),
        (ReduceState.ReducedGachaHistory, () => OldGachas().Count > 0,
            () => Store.ChangeList(OldGachas(), row => row.IsLogicalDeleted = true)),
        (ReduceState.ReducedMarathonStage, () => OldMarathonStages().Count > 0,
            () => Store.ChangeList(OldMarathonStages(), row => row.IsLogicalDeleted = true)),
        (ReduceState.ReducedEventPassReward, () => OldPassRewards().Count > 0,
            () => Store.ChangeList(OldPassRewards(), row => row.IsLogicalDeleted = true)),
    ];

    public static bool IsDone() => IncidentFixAPI.Get()?.IsFixMiid002 ?? false;

    /// <summary>Switched on, and the player has been here long enough for it to matter.</summary>
    public static bool IsNeeded() => !IsDone() && IsSwitchedOn && Stages.Any(stage => stage.HasOldRows());

    static bool IsSwitchedOn => CommonConstants.GetInt("enable_fix_miid_002", 1) == 1;

    /// <summary>Stage by stage. After a failure, which only the log hears of, the next start goes on where this one has stopped.</summary>
    /// <returns>How far it got.</returns>
    public static async Task<ReduceState> Reduce(CancellationToken cancellation)
    {
        if (IsDone()) return ReduceState.Complete;
        if (!IsSwitchedOn) return ReduceState.Uncensored;
        var reached = ReduceState.Uncensored;
        try
        {
            reached = StoredState();
            foreach (var (state, _, reduce) in Stages.Where(stage => stage.State > reached))
            {
                Run(state, reduce);
                IncidentFixAPI.Change(record => record.Miid002FixState = state.ToString());
                reached = state;
                await Wait.Frame(cancellation);
            }
            IncidentFixAPI.Change(record => (record.IsFixMiid002, record.Miid002FixState) = (true, nameof(ReduceState.Complete)));
            // The deleted rows leave memory.
            Player.LoadAll();
            return ReduceState.Complete;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            ActionLog.Send(ActionLogType.ErrorLog, GameExceptionHandler.LogLine(failure));
            return reached;
        }
    }

    static ReduceState StoredState() => IncidentFixAPI.Get()?.Miid002FixState is not { Length: > 0 } text ? ReduceState.Uncensored
        : Enum.TryParse<ReduceState>(text, out var state) ? state
        : throw new AccumulatePlayDataReduceException(ReduceErrorKind.Validate, $"no such state: {text}");

    static void Run(ReduceState state, Action reduce)
    {
        try
        {
            reduce();
        }
        catch (Exception failure)
        {
            throw new AccumulatePlayDataReduceException((ReduceErrorKind)state + 1, failure.Message, failure);
        }
    }

    static bool IsOld(string date) =>
        date is not ("" or AppConstants.UnsetText) && TimeUtility.Parse(date) <= TimeUtility.Now.AddMonths(-MonthsKept);
    static bool IsOver(string start, string end) => IsOld(start) && !TimeUtility.IsBefore(end);

    static List<PlayerGachaHistoryRecord> OldGachas() =>
        Player.PlayerGachaHistoryList.FindAll(row => !row.IsLogicalDeleted
            && row.CreatedTime <= TimeUtility.ToSeconds(TimeUtility.Now.AddMonths(-MonthsKept)));

    static List<PlayerBoxGachaHistoryRecord> OldBoxGachas()
    {
        var over = DataContainers.Instance.Marathon.MarathonBaseList.OrEmpty().Where(row => IsOver(row.StartDate, row.ResultEndDate))
            .Select(row => row.BoxGachaId)
            .Concat(DataContainers.Instance.Raid.RaidBaseList.OrEmpty().Where(row => IsOver(row.StartDate, row.ResultEndDate)).Select(row => row.BoxGachaId)).ToHashSet();
        return Player.PlayerBoxGachaHistoryList.FindAll(row => !row.IsLogicalDeleted && over.Contains(row.GachaId));
    }

    static List<PlayerMarathonStageRecord> OldMarathonStages()
    {
        var over = DataContainers.Instance.Marathon.MarathonBaseList.OrEmpty().Where(row => IsOver(row.StartDate, row.EndDate))
            .Select(row => row.MarathonId).ToHashSet();
        return Player.PlayerMarathonStageList.FindAll(row => !row.IsLogicalDeleted && over.Contains(row.MarathonId));
    }

    /// <summary>Of passes whose last rewards have been fetched.</summary>
    static List<PlayerEventPassRewardRecord> OldPassRewards()
    {
        var old = EventPassMasterAPI.GetEventPassEntities().Where(row => IsOld(row.StartDate)).Select(row => row.EventPassId).ToHashSet();
        var closed = Player.PlayerEventPassList.Where(row => row.IsReceiveAfterTerm && old.Contains(row.EventPassId))
            .Select(row => row.EventPassId).ToHashSet();
        var rewards = EventPassMasterAPI.GetEventPassRewardEntities().Where(row => closed.Contains(row.EventPassId))
            .Select(row => row.EventPassRewardId).ToHashSet();
        return Player.PlayerEventPassRewardList.FindAll(row => !row.IsLogicalDeleted && rewards.Contains(row.EventPassRewardId));
    }
}
