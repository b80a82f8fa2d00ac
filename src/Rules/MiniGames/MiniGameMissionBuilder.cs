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

    /// <summary>A mission of the player with what the master data says about it, in one table for daily and another for main missions.</summary>
    sealed record Mission(IPlayerMissionRecord Row, int TemplateId, int DetailId, int UnlockDetailId, string Title, ItemAmount Reward, int ValidateId);

    /// <param name="id">The pattern of daily missions, or the group of main ones.</param>
    public static List<MissionItemDto> BuildMissionList(MissionCategory category, MiniGameType game, int id)
    {
        var missions = category switch
        {
            MissionCategory.Main => MainMissions(id),
            MissionCategory.Daily => DailyMissions(id),
            _ => [],
        };
        List<MissionItemDto> list = [];
        // One mission counts how many of the others are done.
        var counter = -1;
        var counterKey = "";
        var done = 0;
        foreach (var mission in missions)
        {
            if (DataContainers.Instance.Mission.MissionTemplateList?.Find(row => row.MissionTemplateId == mission.TemplateId) is not { } template) break;
            var row = mission.Row;
            var reward = mission.Reward;
            if (row.MissionKey.Contains(MissionKeys.ClearMission))
            {
                counter = list.Count;
                counterKey = row.MissionKey;
            }
            else if (row.Progress >= row.ProgressMax) done++;
            var isLocked = list.Find(earlier => earlier.MissionDetailId == mission.UnlockDetailId) is { IsReceived: false };
            list.Add(new(Index: list.Count + 1, MissionDetailId: mission.DetailId, UnlockMissionDetailId: mission.UnlockDetailId, Category: category,
                RewardType: MissionRewardType.Challenge, Title: mission.Title, ItemDto: reward,
                Thumbnail: RewardViewInfo.Build(reward.Type, reward.Id).Thumbnail, ValidateId: mission.ValidateId,
                RewardName: RewardLookup.GetName(reward.Type, reward.Id), Rarity: RewardLookup.GetRarity(reward.Type, reward.Id),
                LimitedMissionId: 0, CurrentCount: row.Progress, MaxCount: row.ProgressMax,
                IsActive: !isLocked, IsNew: row.IsNew,
                IsReceived: row.IsReceived, DestScene: template.DestScene, DestParam: template.DestParam,
                MiniGameType: category == MissionCategory.Main ? game : MiniGameType.None));
        }

        if (counter < 0) return list;
        if (category == MissionCategory.Daily)
        {
            if (list[counter].CurrentCount >= done) return list;
            MiniGameMissionAPI.SetDailyProgress(counterKey, done);
        }
        list[counter] = list[counter] with { CurrentCount = done };
        return list;
    }

    /// <summary>Returns the available missions of a group, up to the first one that is no longer in the master data.</summary>
    static IEnumerable<Mission> MainMissions(int group)
    {
        var available = MiniGameMissionMasterAPI.GetAvailableMainMissionEntities().Select(mission => mission.MainMissionId).ToHashSet();
        foreach (var row in MiniGameMissionAPI.GetActiveMainMissionsOfGroup(group))
        {
            if (!available.Contains(row.MainMissionId)) continue;
            if (MiniGameMissionMasterAPI.GetMainMissionDetailEntity(row.MainMissionDetailId, row.MainMissionId) is not { } detail) yield break;
            yield return new(row, row.MissionTemplateId, row.MainMissionDetailId, detail.UnlockMissionDetailId,
                TextFormat.FormatNumber(detail.ClearCount), RewardOf(detail.ItemType, detail.ItemValue, detail.ItemId), detail.ValidateId);
        }
    }

    /// <summary>Returns the missions of a pattern, up to the first one that is no longer in the master data.</summary>
    static IEnumerable<Mission> DailyMissions(int pattern)
    {
        foreach (var row in MiniGameMissionAPI.GetActiveDailyMissionsOfPattern(pattern))
        {
            if (MiniGameMissionMasterAPI.GetDailyMissionEntity(row.MissionDetailId, row.PatternId, row.MissionTemplateId) is not { } detail) yield break;
            yield return new(row, row.MissionTemplateId, row.MissionDetailId, detail.UnlockMissionDetailId, detail.Title,
                RewardOf(detail.ItemType, detail.ItemValue, detail.ItemId), detail.ValidateId);
        }
    }

    static ItemAmount RewardOf(int type, int amount, int id) => new((ItemType)type, amount, id.ToString(CultureInfo.InvariantCulture));
}
