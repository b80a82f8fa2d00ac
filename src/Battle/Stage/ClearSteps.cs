namespace Ostra.InGame;

/// <summary>What happens after every clear, step by step. If a step fails, the others still run.</summary>
static class ClearSteps
{
    /// <summary>Saves a clear in one transaction: if the game ends in the middle, either everything is saved or the stage is still to be played.</summary>
    public static Task SaveAsync(int stageId, Action clear) => SaveAsync(() =>
    {
        clear();
        Try(() => StageHost.Current.OnStageCleared(stageId));
    });

    /// <summary>Saves the outcome in one transaction. If the disk is full or read-only, tells the player and tries again.</summary>
    public static async Task SaveAsync(Action outcome)
    {
        while (!TrySave(outcome)) await StageHost.Current.AskToFreeDiskSpaceAsync();
    }

    static bool TrySave(Action outcome)
    {
        try
        {
            RecordStore.Instance.InTransaction(outcome);
            return true;
        }
        catch (SqliteException refused) when (refused.IsDiskFullOrReadOnly || !Files.CanWrite())
        {
            Log.Exception(refused);
            return false;
        }
    }

    public static void Try(Action step)
    {
        try
        {
            step();
        }
        catch (Exception error)
        {
            Log.Error($"a step after a cleared stage failed: {error}");
        }
    }

    /// <summary>
    /// Starts to give the rewards. Call this in the transaction that saves the clear: once that is committed, no reward can be lost any more.
    /// </summary>
    public static List<Task> StartDeliveries(StageKey key, IReadOnlyList<StageRewardDto> rewards, CancellationToken cancellation)
    {
        // Currencies that the backend keeps come last, so that without a network only they have to wait.
        var entries = rewards.Select(reward => ToEntry(key, reward))
            .OrderBy(entry => RewardEntryFactory.IsServerCurrency(entry.Item.Type)).ToList();
        ActionLog.Send(ActionLogType.AcquireItem,
            [.. entries.Where(entry => entry.Item.Type != ItemType.Parts).Select(entry => entry.LogLine)]);
        var deliveries = new List<Task>();
        foreach (var part in entries.GroupBy(entry => RewardEntryFactory.IsServerCurrency(entry.Item.Type)))
            Try(() => deliveries.Add(StageHost.Current.GrantAsync([.. part], cancellation)));
        return deliveries;
    }

    public static async Task FinishAsync(IEnumerable<Task> deliveries, int stageId)
    {
        foreach (var delivery in deliveries)
            try
            {
                await delivery;
            }
            catch (Exception error)
            {
                Log.Error($"rewards of stage {stageId} were not given: {error}");
            }
    }

    static RewardEntry ToEntry(StageKey key, StageRewardDto reward)
    {
        List<int> place = [(int)key.Type, reward.StageRewardDetailId, key.StageId];
        if (!RewardEntryFactory.IsServerCurrency(reward.ItemDto.Type))
            return RewardEntryFactory.Create(reward.ItemDto, new(RewardRoute.StageClear, place));
        if (key.EventId > 0) place.AddRange([key.EventId, key.Level]);
        return RewardEntryFactory.Create(reward.ItemDto, new(RewardRoute.StageClear, place), reward.ValidateId,
            RewardKeyFactory.ForStage(key.Type, key.EventId, key.Level, key.StageId, reward));
    }
}
