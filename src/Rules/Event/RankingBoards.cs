using static Ostra.RankingType;

namespace Ostra;

/// <summary>
/// The rankings of the events. An event has one for the best score and one for the total score. A split event has one for each part
/// instead, for the total score. Idle events, reruns of marathons, and marathons without rewards for ranks have no rankings.
/// </summary>
public static class RankingBoards
{
    public static IReadOnlyList<RankingBoard> Of(EventKind kind, int eventId) => kind switch
    {
        EventKind.Raid when RaidMasterAPI.GetRaidBase(eventId) is { } raid => OfRaid(raid),
        EventKind.Marathon when MarathonMasterAPI.GetMarathonEntity(eventId) is { IsRevival: false, CanReceiveRankingReward: true } marathon =>
            OfMarathon(marathon),
        _ => [],
    };

    /// <summary>
    /// Returns the rankings that a score counts for now. In a split event this is the last part
    /// that has begun, even if it is over, as a battle may end later.
    /// </summary>
    public static IReadOnlyList<RankingBoard> Current(EventKind kind, int eventId)
    {
        var part = kind switch
        {
            EventKind.Raid when RaidMasterAPI.GetRaidBase(eventId) is { IsSplitRanking: true } =>
                LastBegun(RaidMasterAPI.GetRaidDetailsOf(eventId, includeOutOfPeriod: true).Select(row => (row.RaidDetailId, row.StartDate))),
            EventKind.Marathon when MarathonMasterAPI.GetMarathonEntity(eventId) is { IsSplitRanking: true } =>
                LastBegun(MarathonMasterAPI.GetMarathonDetailEntities(eventId, includeOutOfPeriod: true).Select(row => (row.MarathonDetailId, row.StartDate))),
            _ => eventId,
        };
        return [.. Of(kind, eventId).Where(board => board.SourceId == part)];

        static int LastBegun(IEnumerable<(int Id, string Start)> parts) =>
            parts.Where(row => TimeUtility.IsWithinPeriod(row.Start, AppConstants.UnsetText)).Select(row => row.Id).DefaultIfEmpty().Max();
    }

    /// <summary>Returns the settled rankings whose reward the player hasn't received yet. Leaves out events under maintenance.</summary>
    public static IReadOnlyList<RankingBoard> Pending()
    {
        var raids = RaidAPI.GetAll().Where(row => RaidMasterAPI.GetRaidBase(row.RaidId) is { IsMaintenance: false });
        var marathons = MarathonAPI.GetAll().Where(row => MarathonMasterAPI.GetMarathonEntity(row.MarathonId) is { IsMaintenance: false });
        var boards = raids.SelectMany(row => Of(EventKind.Raid, row.RaidId))
            .Concat(marathons.SelectMany(row => Of(EventKind.Marathon, row.MarathonId)));
        return [.. boards.Where(board => board is { IsSettled: true, IsRewardPending: true })];
    }

    static IReadOnlyList<RankingBoard> OfRaid(RaidBaseEntity raid)
    {
        var id = raid.RaidId;
        var isOver = IsOver(RaidMasterAPI.GetPhase(id), raid.StartDate);
        if (!raid.IsSplitRanking)
            return
            [
                new RankingBoard<PlayerRaidRecord>(EventKind.Raid, id, HighScore, id, raid.Name, "", raid.SendHighScoreLimitMax, isOver,
                    RaidMasterAPI.GetScoreRewardsOf(id), () => RaidAPI.Find(id)),
                new RankingBoard<PlayerRaidRecord>(EventKind.Raid, id, TotalScore, id, raid.Name, "", raid.SendTotalScoreLimitMax, isOver,
                    RaidMasterAPI.GetDetailScoreRewardsOfRaid(id), () => RaidAPI.Find(id)),
            ];
        List<RaidDetailEntity> parts = [.. RaidMasterAPI.GetRaidDetailsOf(id, includeOutOfPeriod: true).OrderBy(row => row.RaidDetailId)];
        return [.. parts.Select((part, i) =>
        {
            var isPartOver = i == parts.Count - 1 ? isOver : TimeUtility.HasDaysPassedSince(parts[i + 1].StartDate, 1);
            return new RankingBoard<PlayerRaidDetailRecord>(EventKind.Raid, id, TotalScore, part.RaidDetailId,
                raid.Name + part.Name, TitleOf(part.Name), raid.SendTotalScoreLimitMax, isPartOver,
                RaidMasterAPI.GetDetailScoreRewardsOf(id, part.RaidDetailId), () => RaidDetailAPI.GetOrCreate(id, part.RaidDetailId));
        })];
    }

    static IReadOnlyList<RankingBoard> OfMarathon(MarathonBaseEntity marathon)
    {
        var id = marathon.MarathonId;
        var isOver = IsOver(MarathonMasterAPI.GetTermState(id), marathon.StartDate);
        if (!marathon.IsSplitRanking)
            return
            [
                new RankingBoard<PlayerMarathonRecord>(EventKind.Marathon, id, HighScore, id, marathon.Name, "",
                    marathon.SendHighScoreLimitMax, isOver,
                    MarathonMasterAPI.GetHighScoreRankRewardEntities(id), () => MarathonAPI.Find(id)),
                new RankingBoard<PlayerMarathonRecord>(EventKind.Marathon, id, TotalScore, id, marathon.Name, "",
                    marathon.SendTotalScoreLimitMax, isOver,
                    MarathonMasterAPI.GetTotalScoreRankRewardEntities(id), () => MarathonAPI.Find(id)),
            ];
        List<MarathonDetailEntity> parts = [.. MarathonMasterAPI.GetMarathonDetailEntities(id, includeOutOfPeriod: true)
            .OrderBy(row => row.MarathonDetailId)];
        return [.. parts.Select((part, i) =>
        {
            var end = i == parts.Count - 1 ? part.EndDate : parts[i + 1].StartDate;
            return new RankingBoard<PlayerMarathonDetailRecord>(EventKind.Marathon, id, TotalScore, part.MarathonDetailId,
                $"{marathon.Name} {part.Name.TrimStart()}", TitleOf(part.Name), marathon.SendTotalScoreLimitMax,
                TimeUtility.HasDaysPassedSince(end, 1),
                MarathonMasterAPI.GetTotalScoreRankRewardEntitiesOfDetail(id, part.MarathonDetailId),
                () => MarathonDetailAPI.GetOrCreate(id, part.MarathonDetailId));
        })];
    }

    /// <summary>
    /// Whether the event is over. Checks the start as well, because the phase is also None before
    /// the event begins, and the player may have joined it while the clock was ahead.
    /// </summary>
    static bool IsOver(EventPhase phase, string start) =>
        phase is EventPhase.Result or EventPhase.None && TimeUtility.IsWithinPeriod(start, AppConstants.UnsetText);

    static string TitleOf(string part) => CommonTexts.Format("split_ranking_title", part.Trim());
}
