/*
 * Finds the reward ids of a stage, keeps those that count now, and returns their item rows. A
 * stage row has separate columns of ids for the first clear, the rank and ordinary clears, and
 * each id leads through a RewardTable to header rows with periods and to item rows. Get… methods
 * list through List, and Draw… methods for a stage go through Draw, which rolls once per id.
 * Temporary rewards belong to no stage but come from the Term table, so code that grants rewards
 * has to call DrawTermRewards separately.
 */
namespace Ostra;

/// <summary>
/// What a cleared stage gives. Get… lists everything that it can give, for screens; Draw… gives what the player receives: for
/// each reward id at most one of its items.
/// </summary>
public static class StageRewardMasterAPI
{
    /// <summary>
    /// The function is called at each query, so a table reads the lists that DataContainers holds
    /// at that moment and not those from when the class was initialised.
    /// </summary>
    static readonly RewardTable<StageRewardEntity, StageRewardDetailEntity> Map =
        new(() => (Rows.Ingame.StageRewardList, Rows.Ingame.StageRewardDetailList), row => row.StageRewardId);
    static readonly RewardTable<StageTermRewardEntity, StageTermRewardDetailEntity> Term =
        new(() => (Rows.Ingame.StageTermRewardList, Rows.Ingame.StageTermRewardDetailList), row => row.StageRewardId);
    static readonly RewardTable<TrainingStageRewardEntity, TrainingStageRewardDetailEntity> Training =
        new(() => (Rows.TrainingStage.TrainingStageRewardList, Rows.TrainingStage.TrainingStageRewardDetailList), row => row.StageRewardId);
    static readonly RewardTable<SpecialStageRewardEntity, SpecialStageRewardDetailEntity> Special =
        new(() => (Rows.TrainingStage.SpecialStageRewardList, Rows.TrainingStage.SpecialStageRewardDetailList), row => row.StageRewardId);
    static readonly RewardTable<MarathonStageRewardEntity, MarathonStageRewardDetailEntity> Marathon =
        new(() => (Rows.Marathon.MarathonStageRewardList, Rows.Marathon.MarathonStageRewardDetailList), row => row.StageRewardId);
    static readonly RewardTable<RaidStageRewardEntity, RaidStageRewardDetailEntity> Raid =
        new(() => (Rows.Raid.RaidStageRewardList, Rows.Raid.RaidStageRewardDetailList), row => row.StageRewardId);
    static readonly RewardTable<IdleStageRewardEntity, IdleStageRewardDetailEntity> Idle =
        new(() => (Rows.Idle.IdleStageRewardList, Rows.Idle.IdleStageRewardDetailList), row => row.StageRewardId);

    static DataContainers Rows => DataContainers.Instance;

    static IStageData? TrainingStage(int detailId) => TrainingStageMasterAPI.GetAnyTrainingStage(detailId);
    static IStageData? MarathonStage(int stageId, int level) =>
        Rows.Marathon.MarathonStageList?.Find(row => row.MarathonStageId == stageId && row.StageLevel == level);

    // Everything that a stage can give

    public static List<IStageRewardDetail> GetStageRewards(int stageId, StageRewardKind kind) =>
        kind == StageRewardKind.Term ? GetTermRewards() : List(Map, StageMasterAPI.GetMapStage(stageId), kind, $"stageEntity is null. stageId : {stageId}");
    public static List<IStageRewardDetail> GetTrainingStageRewards(int detailId, StageRewardKind kind) =>
        kind == StageRewardKind.Term ? GetTermRewards()
            : List(Training, TrainingStage(detailId), kind, $"trainingStageEntity is null. stageDetailId : {detailId}");
    /// <summary>
    /// Term isn't diverted to GetTermRewards here, so it reads the same StageRewardIds as Common.
    /// </summary>
    public static List<IStageRewardDetail> GetSpecialStageRewards(int detailId, StageRewardKind kind) =>
        List(Special, SpecialStageMasterAPI.GetSpecialStage(detailId), kind, $"specialStageEntity is null. specialStageDetailId : {detailId}");
    public static List<IStageRewardDetail> GetMarathonStageRewards(int stageId, int level, StageRewardKind kind) =>
        kind == StageRewardKind.Term ? GetTermRewards()
        : List(Marathon, MarathonStage(stageId, level), kind,
            $"marathonStageEntity is null. marathonStageId : {stageId}, stageLevel : {level}");
    public static List<IStageRewardDetail> GetRaidStageRewards(int stageId, StageRewardKind kind) =>
        kind == StageRewardKind.Term ? GetTermRewards()
        : List(Raid, RaidStageMasterAPI.GetStageByRaidStageId(stageId), kind, $"raidStageEntity is null. raidStageId : {stageId}");
    public static List<IStageRewardDetail> GetIdleStageRewards(IStageData stage, StageRewardKind kind) =>
        kind == StageRewardKind.Term ? GetTermRewards() : List(Idle, stage, kind, "");

    /// <summary>The rewards that most types of stages give for a while.</summary>
    public static List<IStageRewardDetail> GetTermRewards() => [.. Term.OpenIds.SelectMany(Term.Items)];

    /// <summary>Whether stages currently give items of the collecting event. Special stages never do.</summary>
    public static bool HasCollectingItemTermReward() => GetTermRewards().Exists(item => item.Type == (int)ItemType.CollectingItem);

    /// <summary>
    /// Items follow the order of the ids from GetRewardIds, and an id that isn't open contributes
    /// none: for ids 5, 6 and 7 with 6 closed, the items of 5 come first and those of 7 next. The
    /// message is used only if the stage is null.
    /// </summary>
    static List<IStageRewardDetail> List(IRewardTable table, IStageData? stage, StageRewardKind kind, string missing) =>
        stage is null ? LogMissingStage(missing) : [.. GetRewardIds(stage, kind).Where(id => table.IsOpen(id)).SelectMany(table.Items)];

    /// <summary>Returns four lists of rewards: for the first clear, for the rank, temporary ones, and for every clear.</summary>
    public static List<List<IStageRewardDetail>> GetMarathonStageRewardSets(IStageData stage) =>
        [List(Marathon, stage, StageRewardKind.First, ""), List(Marathon, stage, StageRewardKind.Rank, ""), GetTermRewards(),
            List(Marathon, stage, StageRewardKind.Common, "")];
    /// <summary>Returns four lists of rewards: for the first clear, for the rank, temporary ones, and for every clear.</summary>
    public static List<List<IStageRewardDetail>> GetIdleStageRewardSets(IStageData stage) =>
        [
            List(Idle, stage, StageRewardKind.First, ""), List(Idle, stage, StageRewardKind.Rank, ""),
            GetTermRewards(), List(Idle, stage, StageRewardKind.Common, ""),
        ];
    /// <summary>Returns three lists of rewards: for the first clear, for the rank, and for every clear.</summary>
    public static List<List<IStageRewardDetail>> GetRaidStageRewardSets(IStageData stage) =>
        [List(Raid, stage, StageRewardKind.First, ""), List(Raid, stage, StageRewardKind.Rank, ""), List(Raid, stage, StageRewardKind.Common, "")];

    // What the player receives

    public static List<IStageRewardDetail> DrawStageRewards(int stageId, StageRewardKind kind) =>
        Draw(Map, StageMasterAPI.GetMapStage(stageId), kind, $"stageEntity is null. stageId : {stageId}");
    public static List<IStageRewardDetail> DrawSpecialStageRewards(int detailId, StageRewardKind kind) =>
        Draw(Special, SpecialStageMasterAPI.GetSpecialStage(detailId), kind, $"stageEntity is null. stageId : {detailId}");
    public static List<IStageRewardDetail> DrawMarathonStageRewards(int stageId, StageRewardKind kind, int level) =>
        Draw(Marathon, MarathonStage(stageId, level), kind, $"marathonStageEntity is null. marathonStageId : {stageId}");
    public static List<IStageRewardDetail> DrawRaidStageRewards(int stageId, StageRewardKind kind) =>
        Draw(Raid, RaidStageMasterAPI.GetStageByRaidStageId(stageId), kind, $"raidStageEntity is null. raidStageId : {stageId}");
    /// <summary>
    /// The cast gives null for a level that isn't found or isn't an IStageData, and Draw then logs
    /// that and returns an empty list.
    /// </summary>
    public static List<IStageRewardDetail> DrawIdleStageRewards(int stageId, StageRewardKind kind, int level) =>
        Draw(Idle, IdleStageLevelAPI.GetStageLevel(stageId, level) as IStageData, kind, $"battleStageEntity is null. idleStageId : {stageId}");

    /// <param name="dropType">
    /// With a boost, rewards whose drop type isn't higher than this are drawn even outside
    /// their period, because rewards that only a boost gives are never within theirs.
    /// </param>
    public static List<IStageRewardDetail> DrawTrainingStageRewards(int detailId, StageRewardKind kind, TrainingBoostKind boost,
        int dropType)
    {
        // Null makes Draw fall back to the table's own IsOpen, so without a boost only the periods
        // decide.
        Func<int, bool>? counts = boost == TrainingBoostKind.None ? null : IsOpenOrBoosted;
        return Draw(Training, TrainingStage(detailId), kind, $"stageEntity is null. stageId : {detailId}", counts);

        // One matching header row is enough. With a dropType of 2, a closed id passes if one of
        // its rows has drop type 1 or 2, while an id that has only 3 passes only while it is open.
        bool IsOpenOrBoosted(int id) => Training.IsOpen(id) || Training.Headers(id).Any(row => row.DropType <= dropType);
    }

    /// <summary>
    /// Needs no stage, because the open ids come from the headers themselves. OfType drops the ids
    /// whose draw gave nothing.
    /// </summary>
    public static List<IStageRewardDetail> DrawTermRewards() =>
        [.. Term.OpenIds.Select(id => DrawWeighted(Term.Items(id))).OfType<IStageRewardDetail>()];

    static List<IStageRewardDetail> Draw(IRewardTable table, IStageData? stage, StageRewardKind kind, string missing,
        Func<int, bool>? counts = null)
    {
        if (stage is null) return LogMissingStage(missing);
        var ids = GetRewardIds(stage, kind).Where(counts ?? table.IsOpen);
        // DrawWeighted takes one roll from Dice.Shared per id, in this order. Adding, skipping or
        // reordering draws would shift the rolls that a replay has to repeat. OfType removes the
        // null results.
        return [.. ids.Select(id => DrawWeighted(table.Items(id))).OfType<IStageRewardDetail>()];
    }

    /// <summary>The percentages are absolute: where they sum to less than 100, the draw may give nothing.</summary>
    public static IStageRewardDetail? DrawWeighted(IEnumerable<IStageRewardDetail> items)
    {
        // Rolled even if there are no items, so the number of rolls depends only on the number of
        // ids.
        var drawn = Dice.Shared.Range(0f, 100f);
        var sum = 0.0;
        foreach (var item in items)
        {
            // Each item owns the stretch between the sum before it and the sum after it. With
            // percentages 20 and 30, a roll of 10 gives the first item, 35 the second, and 70
            // passes both and gives null. An item with 0 percent has no stretch and is never
            // drawn.
            sum += item.Percent;
            if (sum > drawn) return item;
        }
        return null;
    }

    /// <summary>
    /// Returns a new empty list, so callers can go through or extend the result without a null
    /// check.
    /// </summary>
    static List<IStageRewardDetail> LogMissingStage(string message)
    {
        Log.Error(message);
        return [];
    }

    /// <summary>
    /// Common and Term both fall to the last case, so a Draw… method that is asked for Term draws
    /// from the ordinary ids.
    /// </summary>
    public static int[] GetRewardIds(IStageData stage, StageRewardKind kind) => ParseIds(kind switch
    {
        StageRewardKind.First => stage.FirstRewardIds,
        StageRewardKind.Rank => stage.RankRewardIds,
        _ => stage.StageRewardIds,
    });

    public static int[] ParseIds(string? text) => IdLists.Parse(text);

    public static TrainingStageRewardBonusEntity? GetTrainingStageRewardBonus(TrainingStageKind type, SkillColor directory)
    {
        // The rows hold the names of the enum members as text, so renaming a member would stop its
        // rows from matching.
        var typeName = type.ToString();
        var directoryName = directory.ToString();
        var bonus = Rows.TrainingStage.TrainingStageRewardBonusList?.Find(row =>
            row.TrainingStageType == typeName && row.TrainingStageDirectoryType == directoryName && row.IsOpen());
        if (bonus is null) Log.Info($"trainingStageRewardBonusEntity is null. stageType : {typeName}, directoryType : {directoryName}");
        return bonus;
    }

    /// <summary>The rewards of one kind of stage.</summary>
    interface IRewardTable
    {
        bool IsOpen(int rewardId);
        /// <summary>
        /// Doesn't look at periods, so callers filter with IsOpen or start from OpenIds.
        /// </summary>
        IReadOnlyList<IStageRewardDetail> Items(int rewardId);
    }

    /// <typeparam name="THeader">The rows with the periods in which a reward id is open. Several rows can have the same id.</typeparam>
    sealed class RewardTable<THeader, TItem>(Func<(List<THeader>? Headers, List<TItem>? Items)> rows, Func<THeader, int> idOf) : IRewardTable
        where THeader : class, IHasTermVersion where TItem : class, IStageRewardDetail
    {
        readonly MasterIndex<THeader, int> _headers = new(idOf);
        readonly MasterIndex<TItem, int> _items = new(row => row.StageRewardId);

        /// <summary>
        /// Goes through the header rows directly, since there is no id to look up. A missing list
        /// counts as empty.
        /// </summary>
        public IEnumerable<int> OpenIds => rows().Headers.OrEmpty().Where(row => row.IsOpen()).Select(idOf);
        public IReadOnlyList<THeader> Headers(int rewardId) => _headers.All(rows().Headers, rewardId);
        public bool IsOpen(int rewardId) => Headers(rewardId).Any(row => row.IsOpen());
        /// <summary>
        /// The class constraint on TItem is needed here: only for reference types can a list of
        /// TItem be returned as a list of IStageRewardDetail.
        /// </summary>
        public IReadOnlyList<IStageRewardDetail> Items(int rewardId) => _items.All(rows().Items, rewardId);
    }
}
