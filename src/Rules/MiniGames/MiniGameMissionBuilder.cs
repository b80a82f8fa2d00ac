using System.Globalization;

namespace Ostra;

/// <summary>Keeps the player's missions of the mini-games in step with the master data, and makes the lists that screens show.</summary>
public static class MiniGameMissionBuilder
{
    public static void PrepareMainMissions() =>
        MiniGameMissionAPI.SyncMainMissions(
            MiniGameMissionMasterAPI.GetAvailableMainMissionEntities(), MiniGameMissionMasterAPI.GetMainMissionDetailEntities());

    /// <summary>On a new day, replaces all daily missions. Otherwise, only adds those of a pattern that has just opened.</summary>
    public static void PrepareDailyMissions()
    {
        var missions = MiniGameMissionMasterAPI.GetAvailableDailyMissionEntities();
        if (DateAPI.IsMiniGameDailyMissionDue())
        {
            MiniGameMissionAPI.AddDailyMissions(missions, retireAll: true);
            DateAPI.StampMiniGameDailyMission();
            return;
        }
        foreach (var pattern in missions.GroupBy(mission => mission.PatternId))
            if (!MiniGameMissionAPI.HasDailyPattern(pattern.Key)) MiniGameMissionAPI.AddDailyMissions(pattern, retireAll: false);
    }

    /// <param name="id">The pattern of daily missions, or the group of main ones.</param>
    public static List<MissionItemDto> BuildMissionList(MissionCategory category, MiniGameType game, int id)
    {
        List<MissionItemDto> list = [];
        // One mission counts how many of the others are done.
        var (counter, counterKey, done) = (-1, "", 0);

        bool Add(IPlayerMissionRecord row, int detailId, int unlockId, string target, int itemType, int itemId, int itemValue,
            int validateId, int templateId)
        {
            if (DataContainers.Instance.Mission.MissionTemplateList?.Find(template =>
                template.MissionTemplateId == templateId) is not { } template) return false;
            var type = (ItemType)itemType;
            if (row.MissionKey.Contains(MissionKeys.ClearMission)) (counter, counterKey) = (list.Count, row.MissionKey);
            else if (row.Progress >= row.ProgressMax) done++;
            list.Add(new(Index: list.Count + 1, MissionDetailId: detailId, UnlockMissionDetailId: unlockId, Category: category,
                RewardType: MissionRewardType.Challenge, Title: target,
                ItemDto: new(type, itemValue, itemId.ToString(CultureInfo.InvariantCulture)),
                Thumbnail: RewardViewInfo.Build(type, itemId).Thumbnail, ValidateId: validateId,
                RewardName: RewardLookup.GetName(type, itemId), Rarity: RewardLookup.GetRarity(type, itemId), LimitedMissionId: 0,
                CurrentCount: row.Progress, MaxCount: row.ProgressMax,
                IsActive: list.Find(earlier => earlier.MissionDetailId == unlockId) is not { IsReceived: false }, IsNew: row.IsNew,
                IsReceived: row.IsReceived, DestScene: template.DestScene, DestParam: template.DestParam,
                MiniGameType: category == MissionCategory.Main ? game : MiniGameType.None));
            return true;
        }

        // The list ends at the first mission that is no longer in the master data.
        if (category == MissionCategory.Main)
        {
            var available = MiniGameMissionMasterAPI.GetAvailableMainMissionEntities().Select(mission => mission.MainMissionId).ToHashSet();
            foreach (var row in MiniGameMissionAPI.GetActiveMainMissionsOfGroup(id).Where(row => available.Contains(row.MainMissionId)))
                if (MiniGameMissionMasterAPI.GetMainMissionDetailEntity(row.MainMissionDetailId, row.MainMissionId) is not { } detail
                    || !Add(row, row.MainMissionDetailId, detail.UnlockMissionDetailId, TextFormat.FormatNumber(detail.ClearCount),
                        detail.ItemType, detail.ItemId, detail.ItemValue, detail.ValidateId, row.MissionTemplateId)) break;
        }
        else if (category == MissionCategory.Daily)
        {
            foreach (var row in MiniGameMissionAPI.GetActiveDailyMissionsOfPattern(id))
                if (MiniGameMissionMasterAPI.GetDailyMissionEntity(row.MissionDetailId, row.PatternId, row.MissionTemplateId) is not { } detail
                    || !Add(row, row.MissionDetailId, detail.UnlockMissionDetailId, detail.Title, detail.ItemType, detail.ItemId,
                        detail.ItemValue, detail.ValidateId, row.MissionTemplateId))
                    break;
        }

        if (counter < 0 || category == MissionCategory.Daily && list[counter].CurrentCount >= done) return list;
        if (category == MissionCategory.Daily) MiniGameMissionAPI.SetDailyProgress(counterKey, done);
        list[counter] = list[counter] with { CurrentCount = done };
        return list;
    }
}
