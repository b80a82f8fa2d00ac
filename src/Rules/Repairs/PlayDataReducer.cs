namespace Ostra;

public enum ReduceState { Uncensored = 0, ReducedBoxGachaHistory = 1, ReducedGachaHistory = 2, ReducedMarathonStage = 3, ReducedEventPassReward = 4, Complete = 5 }

/// <summary>Histories only ever get longer. What is older than two months, or belongs to an event that has ended, goes.</summary>
public static class PlayDataReducer
{
    const int MonthsKept = 2;

    public static bool IsDone() => IncidentFixAPI.Get()?.IsFixMiid002 ?? false;

    /// <summary>Switched on, and the player has been here long enough for it to matter.</summary>
    public static bool IsNeeded() => !IsDone() && CommonConstants.GetInt("enable_fix_miid_002", 1) == 1 && Stages.Any(stage => stage.HasOldRows());

    static readonly (ReduceState State, Func<bool> HasOldRows, Action Reduce)[] Stages =
    [
        (ReduceState.ReducedBoxGachaHistory, () => OldBoxGachas().Count > 0, () => Store.ChangeList(OldBoxGachas(), row => row.IsLogicalDeleted = true)),
        (ReduceState.ReducedGachaHistory, () => OldGachas().Count > 0, () => Store.ChangeList(OldGachas(), row => row.IsLogicalDeleted = true)),
        (ReduceState.ReducedMarathonStage, () => OldMarathonStages().Count > 0, () => Store.ChangeList(OldMarathonStages(), row => row.IsLogicalDeleted = true)),
    ];

    /// <summary>Stage by stage; a start that is broken off goes on with the next one.</summary>
    public static async Task<ReduceState> Reduce(CancellationToken cancellation)
    {
        if (IsDone()) return ReduceState.Complete;
        Enum.TryParse(IncidentFixAPI.Get()?.Miid002FixState, out ReduceState reached);
        foreach (var (state, _, reduce) in Stages.Where(stage => stage.State > reached))
        {
            reduce();
            IncidentFixAPI.Change(record => record.Miid002FixState = state.ToString());
            await Wait.Frame(cancellation);
        }
        IncidentFixAPI.Change(record => (record.IsFixMiid002, record.Miid002FixState) = (true, nameof(ReduceState.Complete)));
        Player.LoadAll();
        return ReduceState.Complete;
    }

    static bool IsOld(string date) => date is not ("" or AppConstants.UnsetText) && TimeUtility.Parse(date) <= TimeUtility.Now.AddMonths(-MonthsKept);
    static bool IsOver(string start, string end) => IsOld(start) && TimeUtility.Parse(end) < TimeUtility.Now;

    static List<PlayerGachaHistoryRecord> OldGachas() => Player.PlayerGachaHistoryList.FindAll(row => !row.IsLogicalDeleted && row.CreatedTime <= TimeUtility.ToSeconds(TimeUtility.Now.AddMonths(-MonthsKept)));

    static List<PlayerBoxGachaHistoryRecord> OldBoxGachas()
    {
        var over = DataContainers.Instance.Marathon.MarathonBaseList.OrEmpty().Where(row => IsOver(row.StartDate, row.ResultEndDate)).Select(row => row.BoxGachaId)
            .Concat(DataContainers.Instance.Raid.RaidBaseList.OrEmpty().Where(row => IsOver(row.StartDate, row.ResultEndDate)).Select(row => row.BoxGachaId)).ToHashSet();
        return Player.PlayerBoxGachaHistoryList.FindAll(row => !row.IsLogicalDeleted && over.Contains(row.GachaId));
    }

    static List<PlayerMarathonStageRecord> OldMarathonStages()
    {
        var over = DataContainers.Instance.Marathon.MarathonBaseList.OrEmpty().Where(row => IsOver(row.StartDate, row.EndDate)).Select(row => row.MarathonId).ToHashSet();
        return Player.PlayerMarathonStageList.FindAll(row => !row.IsLogicalDeleted && over.Contains(row.MarathonId));
    }
}
