namespace Ostra.Stores;

/// <summary>Builds the menu of a marathon: the player's progress, and buttons to the other districts and the bosses.</summary>
static class MarathonMenu
{
    /// <param name="shownDetailId">The district on the screen, which needs no button.</param>
    public static MarathonMenuDto Build(int eventId, int shownDetailId)
    {
        var marathon = MarathonMasterAPI.GetMarathonEntity(eventId);
        var district = MarathonMasterAPI.GetCurrentMarathonDetailEntity(eventId);
        var gachaIds = IdLists.Parse(district?.GachaIds ?? "");
        var gacha = gachaIds.Select(id => GachaAPI.FindGacha(id, onlyOpen: true)).OfType<GachaBaseEntity>().FirstOrDefault();
        var (cleared, withRankS) = MarathonStageAPI.CountClears(eventId);
        var districts = MarathonMapAPI.GetMapNodeEntitiesOfMarathon(eventId).Select(node => node.MarathonDetailId).Distinct()
            .Order().ToList();
        var ways = districts.Where(id => id != shownDetailId).Select(id => WayTo(eventId, id));
        var bosses = districts.Select(id => BossOf(eventId, id)).OfType<MarathonBossButtonDto>();
        return new(
            EventId: eventId,
            EndTermText: TimeUtility.FormatDateTime(marathon?.EndDate ?? AppConstants.UnsetText, withZone: true),
            NodeCount: MarathonMasterAPI.GetStageNodeCount(eventId),
            ClearCount: cleared,
            RankSClearCount: withRankS,
            LimitedMissionId: district?.LimitedMissionId ?? 0,
            GachaId: gacha?.GachaId ?? 0,
            GachaBannerName: gacha?.BannerImg ?? "",
            MapButtons: [.. ways],
            BossButtons: [.. bosses],
            HasLimitedMission: marathon is { IsRevival: false });
    }

    /// <summary>The button to a district. It can be used if the district is open and the player has reached it.</summary>
    static MarathonMapButtonDto WayTo(int eventId, int detailId)
    {
        var district = MarathonMasterAPI.GetMarathonDetailEntity(detailId);
        var isOpen = district is not null && TimeUtility.IsWithinPeriod(district.StartDate, district.EndDate);
        var isReached = isOpen && MarathonMapAPI.GetMapNodeEntitiesOfDetail(detailId)
            .Any(node => MarathonStageAPI.Find(eventId, node.MarathonStageId) is not null);
        var opens = isOpen || district is null ? "" : TimeUtility.FormatDateTime(district.StartDate, withZone: true);
        return new(detailId, isReached, isOpen, MarathonMasterAPI.GetAreaNumber(detailId), opens);
    }

    static MarathonBossButtonDto? BossOf(int eventId, int detailId)
    {
        if (MarathonMapAPI.GetLastMapNodeEntityOfType(detailId, NodeKind.Boss) is not { } boss) return null;
        var level = MarathonStageAPI.FindHighestLevel(eventId, boss.MarathonStageId)?.StageLevel ?? 1;
        var enemies = MarathonMapNodes.BossesOf(new(StageType.Marathon, boss.MarathonStageId, eventId, level));
        return new(detailId,
            IsUnlocked: MarathonStageAPI.IsBossOpen(eventId, detailId, level),
            BossCharacterId: enemies is [var first, ..] ? first.UniqId : 1,
            BossLevel: level,
            AreaNumber: MarathonMasterAPI.GetAreaNumber(detailId),
            UnlockStageNumber: MarathonMapAPI.GetMapNodeEntitiesOfDetail(detailId).Count(node => node.NodeType == (int)NodeKind.Normal));
    }
}
