namespace Ostra.Stores;

/// <summary>Builds the menu of a marathon: the player's progress, and buttons to the other districts and the bosses.</summary>
static class MarathonMenu
{
    /// <param name="shownDetailId">The district on the screen, which needs no button.</param>
    public static MarathonMenuDto Build(int eventId, int shownDetailId)
    {
        var marathon = MarathonMasterAPI.GetMarathonEntity(eventId);
        var district = MarathonMasterAPI.GetCurrentMarathonDetailEntity(eventId);
        var gacha = IdLists.Parse(district?.GachaIds ?? "").Select(id => GachaAPI.FindGacha(id, onlyOpen: true))
            .FirstOrDefault(found => found is not null);
        var (cleared, withRankS) = MarathonStageAPI.CountClears(eventId);
        var districts = MarathonMapAPI.GetMapNodeEntitiesOfMarathon(eventId).Select(node => node.MarathonDetailId).Distinct()
            .Order().ToList();
        return new(eventId, TimeUtility.FormatDateTime(marathon?.EndDate ?? AppConstants.UnsetText, withZone: true),
            MarathonMasterAPI.GetStageNodeCount(eventId), cleared, withRankS, district?.LimitedMissionId ?? 0, gacha?.GachaId ?? 0,
            gacha?.BannerImg ?? "", [.. districts.Where(id => id != shownDetailId).Select(id => WayTo(eventId, id))],
            [.. districts.Select(id => BossOf(eventId, id)).OfType<MarathonBossButtonDto>()], marathon is { IsRevival: false });
    }

    /// <summary>The button to a district. It can be used if the district is open and the player has reached it.</summary>
    static MarathonMapButtonDto WayTo(int eventId, int detailId)
    {
        var district = MarathonMasterAPI.GetMarathonDetailEntity(detailId);
        var isOpen = district is not null && TimeUtility.IsWithinPeriod(district.StartDate, district.EndDate);
        var isReached = isOpen && MarathonMapAPI.GetMapNodeEntitiesOfDetail(detailId)
            .Any(node => MarathonStageAPI.Find(eventId, node.MarathonStageId) is not null);
        return new(detailId, isReached, isOpen, MarathonMasterAPI.GetAreaNumber(detailId),
            isOpen || district is null ? "" : TimeUtility.FormatDateTime(district.StartDate, withZone: true));
    }

    static MarathonBossButtonDto? BossOf(int eventId, int detailId)
    {
        if (MarathonMapAPI.GetLastMapNodeEntityOfType(detailId, NodeKind.Boss) is not { } boss) return null;
        var level = MarathonStageAPI.FindHighestLevel(eventId, boss.MarathonStageId)?.StageLevel ?? 1;
        return new(detailId, MarathonStageAPI.IsBossOpen(eventId, detailId, level),
            MarathonMapNodes.BossesOf(new(StageType.Marathon, boss.MarathonStageId, eventId, level)) is [var first, ..] ? first.UniqId : 1,
            level, MarathonMasterAPI.GetAreaNumber(detailId),
            MarathonMapAPI.GetMapNodeEntitiesOfDetail(detailId).Count(node => node.NodeType == (int)NodeKind.Normal));
    }
}
