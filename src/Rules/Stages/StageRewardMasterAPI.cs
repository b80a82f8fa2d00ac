/*
 * Joins two kinds of master rows for each kind of stage: headers, which say when a reward id
 * counts, and items, which say what it gives. A public method picks the Table and the stage row,
 * then List or Draw reads the reward ids from the stage, finds an open header for each, and takes
 * all its items or draws one. Term rewards hang on no stage, so they skip the ids and go through
 * all open headers. Nothing is stored here: tables are put together again at each use, and draws
 * take their numbers from Dice.Shared.
 */
using System.Globalization;

namespace Ostra;

/// <summary>
/// What a cleared stage gives. Get… lists everything that it can give, for screens; Draw… gives what the player receives: for
/// each reward id at most one of its items.
/// </summary>
public static class StageRewardMasterAPI
{
    const int CollectingItem = 1500;

    static DataContainers Rows => DataContainers.Instance;

    /// <summary>A reward id, the time in which it counts, and for training the boost that it takes.</summary>
    readonly record struct Header(int RewardId, string Start, string End, string Ios, string Android, int DropType = 0)
    {
        /// <summary>
        /// Checked anew at each read, so the same header can open or close while the game runs.
        /// </summary>
        public bool IsOpen => TimeUtility.IsWithinPeriodForVersion(Start, End, Ios, Android);
    }

    /// <summary>
    /// Headers is a deferred query: each pass runs over the master rows and makes the headers
    /// again. OpenHeader makes one such pass for each reward id.
    /// </summary>
    sealed record Table(IEnumerable<Header> Headers, IReadOnlyList<IStageRewardDetail> Items)
    {
        /// <summary>
        /// Keeps the order of the master rows, in which DrawWeighted adds up the percentages.
        /// </summary>
        public IEnumerable<IStageRewardDetail> ItemsOf(int rewardId) => Items.Where(item => item.StageRewardId == rewardId);
    }

    static Table Map => new(Rows.Ingame.StageRewardList.OrEmpty().Select(row => new Header(row.StageRewardId, row.StartDate, row.EndDate, row.VersionIos, row.VersionAndroid)),
        Rows.Ingame.StageRewardDetailList.OrEmpty());
    static Table Term => new(Rows.Ingame.StageTermRewardList.OrEmpty().Select(row => new Header(row.StageRewardId, row.StartDate, row.EndDate, row.VersionIos, row.VersionAndroid)),
        Rows.Ingame.StageTermRewardDetailList.OrEmpty());
    /// <summary>
    /// Only training rows bring a DropType. In the other tables it stays 0, and their draws don't
    /// test it.
    /// </summary>
    static Table Training => new(Rows.TrainingStage.TrainingStageRewardList.OrEmpty().Select(row => new Header(row.StageRewardId, row.StartDate, row.EndDate, row.VersionIos, row.VersionAndroid, row.DropType)),
        Rows.TrainingStage.TrainingStageRewardDetailList.OrEmpty());
    static Table Special => new(Rows.TrainingStage.SpecialStageRewardList.OrEmpty().Select(row => new Header(row.StageRewardId, row.StartDate, row.EndDate, row.VersionIos, row.VersionAndroid)),
        Rows.TrainingStage.SpecialStageRewardDetailList.OrEmpty());
    static Table Marathon => new(Rows.Marathon.MarathonStageRewardList.OrEmpty().Select(row => new Header(row.StageRewardId, row.StartDate, row.EndDate, row.VersionIos, row.VersionAndroid)),
        Rows.Marathon.MarathonStageRewardDetailList.OrEmpty());
    static Table Raid => new(Rows.Raid.RaidStageRewardList.OrEmpty().Select(row => new Header(row.StageRewardId, row.StartDate, row.EndDate, row.VersionIos, row.VersionAndroid)),
        Rows.Raid.RaidStageRewardDetailList.OrEmpty());
    static Table Idle => new(Rows.Idle.IdleStageRewardList.OrEmpty().Select(row => new Header(row.StageRewardId, row.StartDate, row.EndDate, row.VersionIos, row.VersionAndroid)),
        Rows.Idle.IdleStageRewardDetailList.OrEmpty());

    /// <summary>
    /// These lookups return null for an unknown id. List and Draw then log the message that the
    /// caller has prepared.
    /// </summary>
    static IStageData? TrainingStage(int detailId) => Rows.TrainingStage.TrainingStageDetailList?.Find(row => row.TrainingStageDetailId == detailId);
    static IStageData? SpecialStage(int detailId) => Rows.TrainingStage.SpecialStageDetailList?.Find(row => row.SpecialStageDetailId == detailId);
    static IStageData? MarathonStage(int stageId, int level) => Rows.Marathon.MarathonStageList?.Find(row => row.MarathonStageId == stageId && row.StageLevel == level);
    static IStageData? RaidStage(int stageId) => Rows.Raid.RaidStageList?.Find(row => row.RaidStageId == stageId);

    /// <summary>
    /// The normal list goes first, and the limited one is searched only if it lacks this stage and
    /// level. The cast gives both sides of ?? a common type.
    /// </summary>
    static IStageData? IdleStage(int stageId, int level) =>
        (IStageData?)Rows.Idle.IdleBattleStageNormalList?.Find(row => row.StageId == stageId && row.StageLevel == level)
        ?? Rows.Idle.IdleBattleStageLimitedList?.Find(row => row.StageId == stageId && row.StageLevel == level);

    // Everything that a stage can give

    public static List<IStageRewardDetail> GetStageRewards(int stageId, StageRewardKind kind) =>
        List(Map, StageMasterAPI.GetMapStage(stageId), kind, $"stageEntity is null. stageId : {stageId}");
    public static List<IStageRewardDetail> GetTrainingStageRewards(int detailId, StageRewardKind kind) =>
        List(Training, TrainingStage(detailId), kind, $"trainingStageEntity is null. stageDetailId : {detailId}");
    /// <summary>
    /// With hasTerm false, Term isn't replaced by the common term rewards. It falls to the last
    /// case of GetRewardIds and lists the same as Common.
    /// </summary>
    public static List<IStageRewardDetail> GetSpecialStageRewards(int detailId, StageRewardKind kind) =>
        List(Special, SpecialStage(detailId), kind, $"specialStageEntity is null. specialStageDetailId : {detailId}", hasTerm: false);
    public static List<IStageRewardDetail> GetMarathonStageRewards(int stageId, int level, StageRewardKind kind) =>
        List(Marathon, MarathonStage(stageId, level), kind, $"marathonStageEntity is null. marathonStageId : {stageId}, stageLevel : {level}");
    public static List<IStageRewardDetail> GetRaidStageRewards(int stageId, StageRewardKind kind) =>
        List(Raid, RaidStage(stageId), kind, $"raidStageEntity is null. raidStageId : {stageId}");
    /// <summary>
    /// The caller already has the row, so there is no lookup that could fail and the message stays
    /// empty.
    /// </summary>
    public static List<IStageRewardDetail> GetIdleStageRewards(IStageData stage, StageRewardKind kind) => List(Idle, stage, kind, "");

    /// <summary>The rewards that every stage gives for a while.</summary>
    public static List<IStageRewardDetail> GetTermRewards() =>
        Term is var table ? [.. table.Headers.Where(header => header.IsOpen).SelectMany(header => table.ItemsOf(header.RewardId))] : [];

    /// <summary>
    /// Looks at everything that the open term rewards can give, so true means that such an item can
    /// drop, not that it will.
    /// </summary>
    public static bool HasCollectingItemTermReward() => GetTermRewards().Exists(item => item.Type == CollectingItem);

    static List<IStageRewardDetail> List(Table table, IStageData? stage, StageRewardKind kind, string missing, bool hasTerm = true)
    {
        // Comes before the null check because term rewards don't depend on the stage: they are
        // listed even if its row is missing.
        if (kind == StageRewardKind.Term && hasTerm) return GetTermRewards();
        // An id without an open header adds nothing and isn't logged. With the ids "12,15" and 15
        // out of its period, only the items of 12 are listed.
        return stage is null ? Nothing(missing) : [.. GetRewardIds(stage, kind).SelectMany(id => OpenHeader(table, id) is { } header ? table.ItemsOf(header.RewardId) : [])];
    }

    /// <summary>First clear, rank, term and every clear.</summary>
    public static List<List<IStageRewardDetail>> GetMarathonStageRewardSets(IStageData stage) => Sets(Marathon, stage, hasTerm: true);
    public static List<List<IStageRewardDetail>> GetIdleStageRewardSets(IStageData stage) => Sets(Idle, stage, hasTerm: true);
    /// <summary>First clear, rank and every clear.</summary>
    public static List<List<IStageRewardDetail>> GetRaidStageRewardSets(IStageData stage) => Sets(Raid, stage, hasTerm: false);

    static List<List<IStageRewardDetail>> Sets(Table table, IStageData stage, bool hasTerm)
    {
        // The sets are told apart only by their position, so this order is part of the result:
        // Common is at index 3 with Term and at index 2 without. A kind without rewards still
        // takes its place, as an empty list.
        StageRewardKind[] kinds = hasTerm
            ? [StageRewardKind.First, StageRewardKind.Rank, StageRewardKind.Term, StageRewardKind.Common]
            : [StageRewardKind.First, StageRewardKind.Rank, StageRewardKind.Common];
        return [.. kinds.Select(kind => List(table, stage, kind, ""))];
    }

    // What the player receives

    public static List<IStageRewardDetail> DrawStageRewards(int stageId, StageRewardKind kind) =>
        Draw(Map, StageMasterAPI.GetMapStage(stageId), kind, $"stageEntity is null. stageId : {stageId}");
    public static List<IStageRewardDetail> DrawSpecialStageRewards(int detailId, StageRewardKind kind) =>
        Draw(Special, SpecialStage(detailId), kind, $"stageEntity is null. stageId : {detailId}");
    public static List<IStageRewardDetail> DrawMarathonStageRewards(int stageId, StageRewardKind kind, int level) =>
        Draw(Marathon, MarathonStage(stageId, level), kind, $"marathonStageEntity is null. marathonStageId : {stageId}");
    public static List<IStageRewardDetail> DrawRaidStageRewards(int stageId, StageRewardKind kind) =>
        Draw(Raid, RaidStage(stageId), kind, $"raidStageEntity is null. raidStageId : {stageId}");
    public static List<IStageRewardDetail> DrawIdleStageRewards(int stageId, StageRewardKind kind, int level) =>
        Draw(Idle, IdleStage(stageId, level), kind, $"battleStageEntity is null. idleStageId : {stageId}");

    /// <param name="dropType">With a boost, rewards up to this type count.</param>
    public static List<IStageRewardDetail> DrawTrainingStageRewards(int detailId, StageRewardKind kind, bool isBoosted, int dropType) =>
        Draw(Training, TrainingStage(detailId), kind, $"stageEntity is null. stageId : {detailId}", isBoosted ? dropType : null);

    /// <summary>
    /// The pattern matches in any case and only gives the table a name, so that it is built once.
    /// Each open header gets its own draw; two open headers with the same reward id would draw
    /// twice from the same items.
    /// </summary>
    public static List<IStageRewardDetail> DrawTermRewards() =>
        Term is var table ? [.. table.Headers.Where(header => header.IsOpen).Select(header => DrawWeighted(table.ItemsOf(header.RewardId))).OfType<IStageRewardDetail>()] : [];

    /// <summary>
    /// Each id gets its own roll, so the ids "5,7" can give two, one or no items; OfType removes
    /// the empty draws. Unlike List, this has no special case for Term, which reads StageRewardIds
    /// here. Term rewards are drawn by DrawTermRewards.
    /// </summary>
    static List<IStageRewardDetail> Draw(Table table, IStageData? stage, StageRewardKind kind, string missing, int? dropType = null) => stage is null
        ? Nothing(missing)
        : [.. GetRewardIds(stage, kind).Select(id => OpenHeader(table, id, dropType) is { } header ? DrawWeighted(table.ItemsOf(header.RewardId)) : null).OfType<IStageRewardDetail>()];

    /// <summary>The percentages are absolute: where they sum to less than 100, the draw may give nothing.</summary>
    public static IStageRewardDetail? DrawWeighted(IEnumerable<IStageRewardDetail> items)
    {
        // One roll serves all the items, which is why at most one of them can win.
        var drawn = Dice.Shared.Range(0f, 100f);
        var sum = 0.0;
        // The test changes sum, so it relies on FirstOrDefault asking each item once, in order,
        // and stopping at the first hit. With 20 and 30 percent, a roll of 35 passes the first
        // (20) and takes the second (50); a roll of 70 finds nothing and gives null.
        return items.FirstOrDefault(item => (sum += item.Percent) >= drawn);
    }

    /// <summary>
    /// Takes the first match in table order, not the one with the highest DropType. Null for
    /// dropType means no limit; a limit of 2 lets headers with 0, 1 and 2 through.
    /// </summary>
    static Header? OpenHeader(Table table, int rewardId, int? dropType = null)
    {
        foreach (var header in table.Headers)
            if (header.RewardId == rewardId && header.IsOpen && (dropType is null || header.DropType <= dropType)) return header;
        return null;
    }

    /// <summary>
    /// A missing stage is logged but doesn't stop the caller, which gets a new, empty list.
    /// </summary>
    static List<IStageRewardDetail> Nothing(string message)
    {
        Log.Error(message);
        return [];
    }

    /// <summary>
    /// Kinds other than First and Rank read StageRewardIds. The text "10,11" gives 10 and 11; an
    /// empty part, as in "10,,11", makes ParseIds throw.
    /// </summary>
    public static int[] GetRewardIds(IStageData stage, StageRewardKind kind) => ParseIds(kind switch
    {
        StageRewardKind.First => stage.FirstRewardIds,
        StageRewardKind.Rank => stage.RankRewardIds,
        _ => stage.StageRewardIds,
    });

    /// <summary>Numbers between commas; an empty text has none.</summary>
    public static int[] ParseIds(string? text) =>
        string.IsNullOrEmpty(text) ? [] : [.. text.Split(',').Select(id => int.Parse(id, CultureInfo.InvariantCulture))];

    public static TrainingStageRewardBonusEntity? GetTrainingStageRewardBonus(string trainingStageType, string directoryType)
    {
        // The period is tested within the search, so an expired row doesn't hide a later one that
        // is open for the same pair. Finding none is logged only as information, and the caller
        // must handle the null.
        var bonus = Rows.TrainingStage.TrainingStageRewardBonusList?.Find(row =>
            row.TrainingStageType == trainingStageType && row.TrainingStageDirectoryType == directoryType
            && TimeUtility.IsWithinPeriodForVersion(row.StartDate, row.EndDate, row.VersionIos, row.VersionAndroid));
        if (bonus is null) Log.Info($"trainingStageRewardBonusEntity is null. stageType : {trainingStageType}, directoryType : {directoryType}");
        return bonus;
    }
}
