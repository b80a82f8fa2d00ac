using System.Globalization;

namespace Ostra.Stores;

/// <summary>The player's missions with everything that a list shows of them.</summary>
static class MissionLists
{
    static readonly string[] RaidKeys =
    [
        MissionKeys.ClearRaidStage, MissionKeys.PlayRaidStage, MissionKeys.FirstClearRaidStage, MissionKeys.ClearRaidBossStage,
        MissionKeys.ClearRaidBossStageCharacter, MissionKeys.ClearRaidBossStageColor,
    ];
    static readonly string[] PartsKeys = [MissionKeys.PartsGet, MissionKeys.PartsLevel];

    /// <summary>The master data that all three kinds of missions have in common.</summary>
    sealed record MissionMaster(int DetailId, int UnlockId, string Title, int ItemType, int ItemId, int ItemValue, int ValidateId,
        int TemplateId, int LimitedMissionId = 0, int BoxGachaId = 0);

    public static bool HasParts => SkillDeckPartMasterAPI.IsSkillDeckReleased(SkillDeckStore.OnlyDeckId);

    public static List<MissionItemDto> Daily() => Build(MissionCategory.Daily, PlayerMissionAPI.GetActiveDailyMissions(), row =>
    {
        if (MissionAPI.GetDailyMissionDetailEntity(row.MissionDetailId, row.PatternId, row.MissionTemplateId) is not { } detail) return null;
        var title = MissionAPI.GetDailyMissionEntity(row.PatternId, row.MissionTemplateId)?.Title ?? "";
        return new(row.MissionDetailId, detail.UnlockMissionDetailId, title, detail.ItemType, detail.ItemId, detail.ItemValue,
            detail.ValidateId, row.MissionTemplateId);
    });

    public static List<MissionItemDto> Main()
    {
        var titles = MissionAPI.GetMainMissionEntities().ToLookup(mission => mission.MainMissionId, mission => mission.Title);
        return Build(MissionCategory.Main, PlayerMissionAPI.GetActiveMainMissions(), row =>
        {
            if (MissionAPI.GetMainMissionDetailEntity(row.MainMissionDetailId, row.MainMissionId) is not { } detail) return null;
            var title = titles[row.MainMissionId].FirstOrDefault() ?? "";
            return new(row.MainMissionDetailId, detail.UnlockMissionDetailId, title, detail.ItemType, detail.ItemId, detail.ItemValue,
                detail.ValidateId, row.MissionTemplateId);
        });
    }

    /// <summary>Lists only unlocked missions, campaign by campaign.</summary>
    public static List<MissionItemDto> Limited(Func<PlayerMissionLimitedRecord, bool>? isShown = null)
    {
        var campaigns = PlayerMissionAPI.GetActiveLimitedMissions().Where(isShown ?? (_ => true)).GroupBy(row => row.LimitedMissionId);
        var missions = campaigns.SelectMany(campaign => Build(MissionCategory.Limited, [.. campaign], MasterOf))
            .Where(mission => mission.IsActive);
        return [.. missions.Select((mission, index) => mission with { Index = index + 1 })];
    }

    static MissionMaster? MasterOf(PlayerMissionLimitedRecord row)
    {
        var index = row.LimitedMissionPatternIndex;
        var patternId = row.PatternId;
        var templateId = row.MissionTemplateId;
        if (MissionAPI.GetLimitedMissionDetailEntity(index, patternId, templateId) is not { } detail) return null;
        var pattern = MissionAPI.GetLimitedMissionPatternEntity(index, patternId, templateId);
        return new(row.MissionDetailId, detail.UnlockMissionDetailId, pattern?.Title ?? "", detail.ItemType, detail.ItemId,
            detail.ItemValue, detail.ValidateId, templateId, row.LimitedMissionId, pattern?.Value1 ?? 0);
    }

    static List<MissionItemDto> Build<TRow>(MissionCategory category, IReadOnlyList<TRow> rows, Func<TRow, MissionMaster?> masterOf)
        where TRow : IPlayerMissionRecord
    {
        var list = new List<MissionItemDto>();
        var counter = -1;
        var done = 0;
        var hasParts = HasParts;
        foreach (var row in rows)
        {
            if (masterOf(row) is not { } master || MissionAPI.GetMissionTemplateEntity(master.TemplateId) is not { } template) continue;
            if (!hasParts && category != MissionCategory.Limited && PartsKeys.Any(row.MissionKey.Contains)) continue;
            if (row.MissionKey.Contains(MissionKeys.ClearMission)) counter = list.Count;
            else if (row.Progress >= row.ProgressMax) done++;
            var type = (ItemType)master.ItemType;
            var isForVideo = row.MissionKey.Contains(MissionKeys.RewardVideoAd);
            var precondition = list.Find(earlier => earlier.MissionDetailId == master.UnlockId);
            list.Add(new(
                Index: list.Count + 1,
                MissionDetailId: master.DetailId,
                UnlockMissionDetailId: master.UnlockId,
                Category: category,
                RewardType: isForVideo ? MissionRewardType.Video : MissionRewardType.Challenge,
                Title: master.Title,
                ItemDto: new(type, master.ItemValue, master.ItemId.ToString(CultureInfo.InvariantCulture)),
                Thumbnail: RewardLookup.BuildDisplayRecord(type, master.ItemId),
                ValidateId: master.ValidateId,
                RewardName: RewardLookup.GetName(type, master.ItemId),
                Rarity: RewardLookup.GetRarity(type, master.ItemId),
                LimitedMissionId: master.LimitedMissionId,
                CurrentCount: row.Progress,
                MaxCount: row.ProgressMax,
                IsActive: precondition is not { IsReceived: false },
                IsNew: row.IsNew,
                IsReceived: row.IsReceived,
                DestScene: SceneOf(template, master),
                DestParam: template.Key == MissionKeys.TwitterPost ? Uri.EscapeDataString(template.DestParam) : template.DestParam,
                MiniGameType: MiniGameType.None));
        }
        if (counter >= 0) CountCleared(list, counter, done);
        return list;
    }

    /// <summary>Returns the scene to which a mission leads. Prize boxes are in the main scene of their event.</summary>
    static string SceneOf(IMissionTemplateEntity template, MissionMaster master) => template.Key != MissionKeys.BoxGacha ? template.DestScene
        : BoxGachaAPI.GetGameEventType(master.BoxGachaId) switch
        {
            EventKind.Marathon => SceneNames.MarathonEventMap,
            EventKind.Raid => SceneNames.RaidEventTop,
            _ => template.DestScene,
        };

    /// <summary>Updates the mission that counts how many of the others are done.</summary>
    static void CountCleared(List<MissionItemDto> list, int counter, int done)
    {
        var mission = list[counter];
        if (mission.Category == MissionCategory.Main)
        {
            list[counter] = mission with { CurrentCount = done };
            return;
        }
        if (mission.CurrentCount >= done) return;
        list[counter] = mission with { CurrentCount = done };
        if (mission.Category == MissionCategory.Daily) PlayerMissionAPI.SetDailyProgress(MissionKeys.ClearMission, done);
        else PlayerMissionAPI.SetLimitedProgress(mission.LimitedMissionId, MissionKeys.ClearMission, done);
    }

    /// <summary>Lists the campaigns in which the player can take part.</summary>
    public static IEnumerable<LimitedMissionGroupDto> Headers(Func<int, int> badgeOf)
    {
        var canRaid = RaidAPI.CanJoin();
        var hasParts = HasParts;
        foreach (var campaign in MissionAPI.GetAvailableLimitedMissionEntities())
        {
            var keys = MissionAPI.GetLimitedMissionPatternEntities(IdLists.Parse(campaign.PatternIds))
                .Select(pattern => MissionAPI.GetMissionTemplateEntity(pattern.MissionTemplateId)?.Key ?? "").ToList();
            if (!canRaid && keys.Exists(RaidKeys.Contains) || !hasParts && keys.Exists(PartsKeys.Contains)) continue;
            var (cleared, total) = PlayerMissionAPI.CountLimitedCleared(campaign.LimitedMissionId);
            yield return new(campaign.LimitedMissionId,
                Enum.TryParse(campaign.MissionType, out LimitedMissionKind kind) ? kind : LimitedMissionKind.None, campaign.Title,
                Date(campaign.StartDate, DateTime.MinValue), Date(campaign.EndDate, DateTime.MaxValue),
                cleared, total, false, badgeOf(campaign.LimitedMissionId));
        }
    }

    static DateTime Date(string text, DateTime never) => text == AppConstants.UnsetText ? never : TimeUtility.Parse(text);
}
