/*
 * Answers questions about marathon master data: which events and areas are running, which phase an
 * event is in, and what its rankings give. Periods are checked against the current time on each
 * call, so results can change between two calls. Areas are tied to their event by arithmetic on
 * the id, while stages reach their area through the map nodes. The reward lists are empty for
 * events that give no ranking rewards, but the rank ranges and the emblem search read the reward
 * rows without that check.
 */
namespace Ostra;

/// <summary>
/// The marathon: its terms, its areas and what its rankings give. The id of an area is that of the event with one more digit.
/// </summary>
public static class MarathonMasterAPI
{
    /// <summary>
    /// Dividing by 10 drops the area digit: area 123 belongs to event 12, and GetAreaNumber gives
    /// 3. This holds only while an event's area numbers fit in one digit.
    /// </summary>
    static readonly MasterIndex<MarathonDetailEntity, int> Areas = new(row => row.MarathonDetailId),
        AreasByMarathon = new(row => row.MarathonDetailId / 10);

    static MarathonMasterContainer Rows => DataContainers.Instance.Marathon;

    public static IReadOnlyList<MarathonBaseEntity> GetMarathonEntities() => Rows.MarathonBaseList.OrEmpty();
    public static IReadOnlyList<MarathonDetailEntity> GetMarathonDetailEntities() => Rows.MarathonDetailList.OrEmpty();
    public static IReadOnlyList<MarathonMapNodeEntity> GetMapNodeEntities() => Rows.MarathonMapNodeList.OrEmpty();
    public static IReadOnlyList<MarathonFeatureEntity> GetBonusCharacterEntities() => Rows.MarathonFeatureList.OrEmpty();
    public static IReadOnlyList<MarathonHightScoreRankRewardEntity> GetHighScoreRankRewardEntities() =>
        Rows.MarathonHightScoreRankRewardList.OrEmpty();
    public static IReadOnlyList<MarathonTotalScoreRankRewardEntity> GetTotalScoreRankRewardEntities() =>
        Rows.MarathonTotalScoreRankRewardList.OrEmpty();

    // Events

    public static MarathonBaseEntity? GetMarathonEntity(int marathonId) => Rows.MarathonBaseList?.Find(row => row.MarathonId == marathonId);
    /// <summary>
    /// 0 stands both for an unknown event and for one whose row holds 0.
    /// </summary>
    public static int GetBoxGachaId(int marathonId) => GetMarathonEntity(marathonId)?.BoxGachaId ?? 0;
    public static List<MarathonBaseEntity> GetOpenMarathonEntities() =>
        [.. GetMarathonEntities().Where(row => TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate))];
    /// <summary>
    /// Also includes events that have ended but whose results are still being counted or shown,
    /// which GetOpenMarathonEntities leaves out.
    /// </summary>
    public static List<MarathonBaseEntity> GetMarathonEntitiesUntilResultEnd() =>
        [.. GetMarathonEntities().Where(row => TimeUtility.IsWithinPeriod(row.StartDate, row.ResultEndDate))];

    /// <summary>A moment on the border belongs to the phase before it.</summary>
    public static EventPhase GetTermState(int marathonId)
    {
        // None covers an unknown event as well as a time before the start or after the results
        // end.
        if (GetMarathonEntity(marathonId) is not { } marathon) return EventPhase.None;
        // The periods share their borders, so the order of these checks matters: at exactly
        // EndDate both this one and the next can match, and the first gives Open.
        if (TimeUtility.IsWithinPeriod(marathon.StartDate, marathon.EndDate)) return EventPhase.Open;
        if (TimeUtility.IsWithinPeriod(marathon.EndDate, marathon.ResultStartDate)) return EventPhase.Tally;
        return TimeUtility.IsWithinPeriod(marathon.ResultStartDate, marathon.ResultEndDate) ? EventPhase.Result : EventPhase.None;
    }

    /// <summary>Couriers who bring a higher score now.</summary>
    public static List<MarathonFeatureEntity> GetOpenBonusCharacterEntities(int marathonId) =>
        [.. GetBonusCharacterEntities().Where(row => row.MarathonId == marathonId && TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate))];

    // Areas

    public static int GetAreaNumber(int marathonDetailId) => marathonDetailId % 10;
    public static MarathonDetailEntity? GetMarathonDetailEntity(int marathonDetailId) =>
        Areas.Find(Rows.MarathonDetailList, marathonDetailId);
    public static int GetGachaId(int marathonDetailId) => GetMarathonDetailEntity(marathonDetailId)?.GachaId ?? 0;

    /// <summary>
    /// The period tested is the area's own, not the event's. With includeOutOfPeriod set, areas
    /// that are closed or still to come are returned too.
    /// </summary>
    public static List<MarathonDetailEntity> GetMarathonDetailEntities(int marathonId, bool includeOutOfPeriod) =>
        [.. AreasByMarathon.All(Rows.MarathonDetailList, marathonId).Where(row => includeOutOfPeriod || TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate))];

    /// <summary>The last area that is open.</summary>
    public static MarathonDetailEntity? GetCurrentMarathonDetailEntity(int marathonId) =>
        GetMarathonDetailEntities(marathonId, includeOutOfPeriod: false).MaxBy(row => row.MarathonDetailId);

    /// <summary>
    /// A stage does not name its area here, so the way leads over its map node. The result is null
    /// if the stage has no node in this event, or if the node's area is unknown.
    /// </summary>
    public static MarathonDetailEntity? GetMarathonDetailEntityOfStage(int marathonId, int marathonStageId)
    {
        var node = GetMapNodeEntities().FirstOrDefault(node => node.MarathonId == marathonId && node.MarathonStageId == marathonStageId);
        return node is null ? null : GetMarathonDetailEntity(node.MarathonDetailId);
    }

    /// <summary>How many stages an event has.</summary>
    public static int GetStageNodeCount(int marathonId) =>
        GetMapNodeEntities().Count(node => node.MarathonId == marathonId && (NodeKind)node.NodeType is NodeKind.Normal or NodeKind.Boss);

    // Rewards of the rankings. In their rows "score" is the last rank of a bracket. Some events give none.

    static bool GivesRankingRewards(int marathonId) => GetMarathonEntity(marathonId) is { CanReceiveRankingReward: true };

    /// <summary>
    /// An unknown event counts as one that gives no rewards, so the result is an empty list, never
    /// null.
    /// </summary>
    public static List<MarathonHightScoreRankRewardEntity> GetHighScoreRankRewardEntities(int marathonId) =>
        GivesRankingRewards(marathonId) ? [.. GetHighScoreRankRewardEntities().Where(row => row.MarathonId == marathonId)] : [];
    /// <summary>
    /// lastRank must equal the end of a bracket exactly. For a bracket of ranks 11 to 100 the rows
    /// hold 100, so asking with 50 finds nothing; get the bracket of a rank from
    /// GetHighScoreRankRange first. Several rows can match, one for each reward.
    /// </summary>
    public static List<MarathonHightScoreRankRewardEntity> GetHighScoreRankRewardEntitiesOfRank(int marathonId, int lastRank) =>
        GetHighScoreRankRewardEntities(marathonId).FindAll(row => row.Score == lastRank);

    public static List<MarathonTotalScoreRankRewardEntity> GetTotalScoreRankRewardEntities(int marathonId) =>
        GivesRankingRewards(marathonId) ? [.. GetTotalScoreRankRewardEntities().Where(row => row.MarathonId == marathonId)] : [];
    /// <summary>
    /// Like its high score counterpart, this needs the last rank of a bracket, here as given by
    /// GetTotalScoreRankRange.
    /// </summary>
    public static List<MarathonTotalScoreRankRewardEntity> GetTotalScoreRankRewardEntitiesOfRank(int marathonId, int lastRank) =>
        GetTotalScoreRankRewardEntities(marathonId).FindAll(row => row.Score == lastRank);

    /// <summary>
    /// The event only decides whether rewards are given at all; the rows are chosen by area id
    /// alone, so the caller must pass an area of that event.
    /// </summary>
    public static List<MarathonTotalScoreRankRewardEntity> GetTotalScoreRankRewardEntitiesOfDetail(int marathonId, int marathonDetailId) =>
        GivesRankingRewards(marathonId) ? [.. GetTotalScoreRankRewardEntities().Where(row => row.MarathonDetailId == marathonDetailId)] : [];
    public static List<MarathonTotalScoreRankRewardEntity> GetTotalScoreRankRewardEntitiesOfDetailRank(int marathonId,
        int marathonDetailId, int lastRank) =>
        GetTotalScoreRankRewardEntitiesOfDetail(marathonId, marathonDetailId).FindAll(row => row.Score == lastRank);

    /// <summary>
    /// Works on the unfiltered rows, so a rank has a bracket even in an event that gives no
    /// rewards.
    /// </summary>
    public static (int First, int Last) GetHighScoreRankRange(int marathonId, int rank) =>
        RankBrackets.Of(GetHighScoreRankRewardEntities().Where(row => row.MarathonId == marathonId).Select(row => row.Score), rank);
    public static (int First, int Last) GetTotalScoreRankRange(int marathonId, int rank) =>
        RankBrackets.Of(GetTotalScoreRankRewardEntities().Where(row => row.MarathonId == marathonId).Select(row => row.Score), rank);
    /// <summary>
    /// Uses the last ranks of this area's rows only, so its brackets can differ from those of the
    /// whole event.
    /// </summary>
    public static (int First, int Last) GetDetailTotalScoreRankRange(int marathonDetailId, int rank) =>
        RankBrackets.Of(GetTotalScoreRankRewardEntities().Where(row => row.MarathonDetailId == marathonDetailId).Select(row => row.Score), rank);

    /// <summary>The event whose ranking gives an emblem; 0 for none.</summary>
    public static int GetMarathonIdOfEmblem(int emblemId)
    {
        // The total score rows are searched first, so they win if both rankings give the same
        // emblem.
        if (GetTotalScoreRankRewardEntities().FirstOrDefault(IsEmblem) is { } reward) return reward.MarathonId;
        return GetHighScoreRankRewardEntities().FirstOrDefault(IsEmblem)?.MarathonId ?? 0;

        // Checking the item type as well keeps another kind of item with the same id from
        // matching. Taking the shared interface lets one test serve both reward tables.
        bool IsEmblem(IRankReward row) => row.Type == (int)ItemType.Emblem && row.ItemId == emblemId;
    }
}
