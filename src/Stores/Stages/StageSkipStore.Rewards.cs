namespace Ostra.Stores;

partial class StageSkipStore
{
    /// <summary>Each clear draws anew.</summary>
    static List<StageRewardDto> DrawRewards(SkipStageAction action)
    {
        var multipliers = StageRewardLines.BuildMultipliers(action.SkillDeckSkills);
        return [.. Enumerable.Range(0, action.SkipCount).SelectMany(_ => BuildStageRewards(action.StageId, action.StageType, multipliers, action.EventStageLevel))];
    }

    public static IReadOnlyList<StageRewardDto> BuildStageRewards(int stageId, StageType type, IReadOnlyDictionary<ItemType, float> multipliers, int eventStageLevel)
    {
        const StageRewardKind common = StageRewardKind.Common;
        var boost = TrainingStageStore.Instance.DropState.CurrentValue;
        var drawn = type switch
        {
            StageType.Normal => StageRewardMasterAPI.DrawStageRewards(stageId, common),
            StageType.Training => StageRewardMasterAPI.DrawTrainingStageRewards(stageId, common, boost.Kind, boost.DropType),
            StageType.Marathon => StageRewardMasterAPI.DrawMarathonStageRewards(stageId, common, eventStageLevel),
            StageType.Raid => StageRewardMasterAPI.DrawRaidStageRewards(stageId, common),
            StageType.Special => StageRewardMasterAPI.DrawSpecialStageRewards(stageId, common),
            StageType.Idle => StageRewardMasterAPI.DrawIdleStageRewards(stageId, common, eventStageLevel),
            _ => [],
        };
        var term = StatusAPI.IsTutorialFinished() && type is not (StageType.Special or StageType.None) ? StageRewardMasterAPI.DrawTermRewards().FindAll(row => IsGivenBy(type, (ItemType)row.Type)) : [];
        return StageRewardLines.Sort(drawn.Select(row => Line(row, common)).Concat(term.Select(row => Line(row, StageRewardKind.Term))));

        StageRewardDto Line(IStageRewardDetail row, StageRewardKind kind) => StageRewardLines.Build(row, kind, multipliers.GetValueOrDefault((ItemType)row.Type, 1));
    }

    /// <summary>Raids don't pay their own entrance, and the idle event has nothing but what is collected.</summary>
    static bool IsGivenBy(StageType type, ItemType item) => item switch
    {
        ItemType.CollectingItem => CollectingMasterAPI.GetCollectingEntityAt(TimeUtility.NowSeconds) is not null && CollectingStore.Instance.CanCollectToday,
        ItemType.ChallengeTicket => type is not (StageType.Raid or StageType.Idle),
        _ => type != StageType.Idle,
    };

    /// <summary>One line for each thing.</summary>
    static IReadOnlyList<StageRewardDto> Summarise(IEnumerable<StageRewardDto> rewards) =>
    [
        .. rewards.GroupBy(reward => reward.ItemDto.Key).Select(same => same.First() with { ItemDto = same.First().ItemDto with { Amount = same.Sum(reward => reward.ItemDto.Amount) } }),
    ];

    static RewardRouteKey RouteOf(SkipStageAction action, StageRewardDto reward) => new(RewardRoute.StageClear, [(int)action.StageType, reward.StageRewardDetailId, action.StageId]);

    static async Task GrantByBackendAsync(SkipStageAction action, IEnumerable<StageRewardDto> rewards, CancellationToken cancellation)
    {
        List<RewardEntry> kept = [.. rewards.Where(reward => RewardEntryFactory.IsServerCurrency(reward.ItemDto.Type))
            .Select(reward => RewardEntryFactory.Create(reward.ItemDto, RouteOf(action, reward), reward.ValidateId, RewardKeyFactory.ForStage(action.StageType, action.EventId, action.EventStageLevel, action.StageId, reward)))];
        if (kept.Count == 0) return;
        try
        {
            await ItemAcquisitionActions.AcquireAsync(kept, isSendToGiftBoxOnError: true, isShowErrorPopupOnSendToGiftBox: true, isSuppressErrorPopup: true, isSendActionLog: true, cancellation);
        }
        catch (GiftBoxFallbackException)
        {
            // The player was told.
        }
    }
}
