namespace Ostra;

/// <summary>
/// Removes old rows, which would otherwise pile up: gacha draws from more than two months ago, and rows of events that began before that and are over.
/// </summary>
public static class PlayDataReducer
{
    static readonly (ReduceState State, Func<bool> HasOldRows, Action Reduce)[] Stages =
    [
        (ReduceState.ReducedBoxGachaHistory, () => BoxGachaHistoryAPI.FindOld().Count > 0, BoxGachaHistoryAPI.CleanUpOld),
        (ReduceState.ReducedGachaHistory, () => GachaHistoryAPI.FindOld().Count > 0, GachaHistoryAPI.PurgeOldHistory),
        (ReduceState.ReducedMarathonStage, () => MarathonStageAPI.FindFinished().Count > 0, MarathonStageAPI.DeleteFinished),
        (ReduceState.ReducedEventPassReward, () => EventPassAPI.FindOldRewards().Count > 0, EventPassAPI.CleanUpOldRewards),
    ];

    public static bool IsDone() => IncidentFixAPI.Get()?.IsFixMiid002 ?? false;

    /// <summary>Whether it is switched on, not done yet, and there are old rows.</summary>
    public static bool IsNeeded() => !IsDone() && IsSwitchedOn && Stages.Any(stage => stage.HasOldRows());

    static bool IsSwitchedOn => CommonConstants.GetInt("enable_fix_miid_002", 1) == 1;

    /// <summary>Runs one stage after another. A failure is only logged, and the next start continues where this one stopped.</summary>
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
            IncidentFixAPI.Change(record =>
            {
                record.IsFixMiid002 = true;
                record.Miid002FixState = nameof(ReduceState.Complete);
            });
            return ReduceState.Complete;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            ActionLog.Send(ActionLogType.ErrorLog, GameExceptionHandler.LogLine(failure));
            return reached;
        }
    }

    static ReduceState StoredState()
    {
        if (IncidentFixAPI.Get()?.Miid002FixState is not { Length: > 0 } text) return ReduceState.Uncensored;
        if (Enum.TryParse<ReduceState>(text, out var state)) return state;
        throw new AccumulatePlayDataReduceException(ReduceErrorKind.Validate, $"no such state: {text}");
    }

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
}
