namespace Ostra;

/// <summary>
/// The player's missions: daily ones, which are replaced each day, main ones, and limited ones, which belong to campaigns.
/// Each record is one step, with a counter and a goal. Missions that were replaced remain stored, but flagged as deleted.
/// </summary>
public static partial class PlayerMissionAPI
{
    const string SyncAllLoginCount = MissionKeys.SyncAllLoginCount, AllLoginCount = MissionKeys.AllLoginCount;

    public static IReadOnlyList<PlayerMissionDailyRecord> GetDailyMissions() => Player.PlayerMissionDailyList;
    public static IReadOnlyList<PlayerMissionMainRecord> GetMainMissions() => Player.PlayerMissionMainList;
    public static IReadOnlyList<PlayerMissionLimitedRecord> GetLimitedMissions() => Player.PlayerMissionLimitedList;
    public static List<PlayerMissionDailyRecord> GetActiveDailyMissions() => Player.PlayerMissionDailyList.FindAll(IsActive);
    public static List<PlayerMissionMainRecord> GetActiveMainMissions() => Player.PlayerMissionMainList.FindAll(IsActive);
    public static List<PlayerMissionLimitedRecord> GetActiveLimitedMissions() => Player.PlayerMissionLimitedList.FindAll(IsActive);

    static bool IsActive(IPlayerMissionRecord mission) => !mission.IsLogicalDeleted;

    public static int GetLoginCount() => StatusAPI.GetLoginCount();

    /// <summary>Returns the number of earlier logins for missions with the key <see cref="SyncAllLoginCount"/>, and 0 for all others.</summary>
    public static int GetInitialProgress(IMissionTemplateEntity template) => template.Key == SyncAllLoginCount ? GetLoginCount() : 0;

    /// <summary>
    /// For missions that end: if the player's couriers can't rise as many levels as the goal demands, the missing ones count as done.
    /// </summary>
    static int GetInitialProgress(IMissionTemplateEntity template, MissionSubject subject, int goal)
    {
        var possible = goal;
        if (subject == Any && CharacterAPI.Count() > 0)
        {
            if (template.Key == MissionKeys.CharacterLevel) possible = CharacterAPI.CountLevelsLeft();
            else if (template.Key == MissionKeys.CharacterSkillLevel) possible = CharacterAPI.CountSkillLevelsLeft();
        }
        return Math.Min(Math.Max(GetInitialProgress(template), goal - possible), goal);
    }

    // Handing out

    /// <summary>Replaces yesterday's missions with today's. If there are none for today, keeps yesterday's and returns false.</summary>
    public static bool AddDailyMissions(IReadOnlyList<IDailyMissionPatternEntity> patterns,
        IReadOnlyList<IDailyMissionDetailEntity> details)
    {
        if (patterns.Count == 0 || details.Count == 0)
        {
            ActionLog.Send(ActionLogType.ErrorLog,
                ($"[PlayerMissionAPI] AddDailyMission empty list. Skipping. time:{NowText} app:{AppVersionCheck.Current} "
                + $"os:{Environment.OSVersion} patterns:{patterns.Count} details:{details.Count}").Replace(',', ' '));
            return false;
        }
        Store.InTransaction(() =>
        {
            Retire(Player.PlayerMissionDailyList);
            var missions =
                from pattern in patterns
                let template = MissionAPI.GetMissionTemplateEntity(pattern.MissionTemplateId)
                where template is not null
                let subject = new MissionSubject(pattern.Value1, pattern.Value2, pattern.Value3, pattern.Value4)
                from detail in details
                where detail.PatternId == pattern.PatternId && detail.MissionTemplateId == pattern.MissionTemplateId
                select new PlayerMissionDailyRecord
                {
                    MissionDetailId = detail.DailyMissionDetailId, PatternId = detail.PatternId,
                    MissionTemplateId = detail.MissionTemplateId,
                    MissionKey = BuildMissionKey(template.Key, subject),
                    Progress = GetInitialProgress(template, subject, detail.ClearCount), ProgressMax = detail.ClearCount, IsNew = true,
                    CreatedAt = NowText,
                };
            Store.AddList(missions.ToList());
        });
        Player.LoadPlayerMissionDailyList();
        return true;
    }

    /// <summary>Applies changes of the master data: adds new missions, restarts changed ones, and lowers goals, but doesn't raise them.</summary>
    public static void SyncMainMissions(IReadOnlyList<IMainMissionEntity> missions, IReadOnlyList<IMainMissionDetailEntity> details)
    {
        var dealt = GetActiveMainMissions().ToLookup(row => row.MainMissionDetailId);
        var detailsOf = details.ToLookup(detail => detail.MainMissionId);
        // When a mission's term ends, it is removed, unless its reward is still to be collected.
        var closed = MissionTerms.ClosedMissions(MissionAPI.GetMainMissionPeriodEntities());
        var outdated = GetActiveMainMissions()
            .FindAll(row => closed.Contains(row.MainMissionId) && (row.IsReceived || row.Progress < row.ProgressMax));
        List<PlayerMissionMainRecord> added = [];
        List<(PlayerMissionMainRecord Step, int Goal)> lowered = [];
        foreach (var mission in missions)
        {
            if (MissionAPI.GetMissionTemplateEntity(mission.MissionTemplateId) is not { } template) continue;
            var key = BuildMissionKey(template.Key, new(mission.Value1, mission.Value2, mission.Value3, mission.Value4));
            foreach (var detail in detailsOf[mission.MainMissionId])
            {
                PlayerMissionMainRecord? step = null;
                foreach (var row in dealt[detail.MainMissionDetailId])
                    if (row.MainMissionId == detail.MainMissionId && row.MissionKey != key) outdated.Add(row);
                    else step ??= row;
                if (step is null)
                    added.Add(new()
                    {
                        MainMissionDetailId = detail.MainMissionDetailId, MainMissionId = detail.MainMissionId,
                        MissionTemplateId = mission.MissionTemplateId, MissionKey = key,
                        Progress = Math.Min(GetInitialProgress(template), detail.ClearCount), ProgressMax = detail.ClearCount, IsNew = true,
                        CreatedAt = NowText,
                    });
                else if (step.ProgressMax > detail.ClearCount) lowered.Add((step, detail.ClearCount));
            }
        }
        // This is called often, and usually nothing has changed.
        if (outdated.Count + added.Count + lowered.Count == 0) return;
        var away = TakeRetired(added, row => (row.MainMissionId, row.MainMissionDetailId), row => MissionTerms.BeginOf(row.MainMissionId));
        Store.InTransaction(() =>
        {
            Retire(outdated);
            Store.ChangeList(away, row => row.IsLogicalDeleted = false);
            foreach (var (step, goal) in lowered) Store.Change(step, row => row.ProgressMax = goal);
            Store.AddList(added);
        });
    }

    /// <summary>Adds and restarts the missions of one campaign. Others, even ended ones, can have missions with the same ids.</summary>
    public static void SyncLimitedMissions(int limitedMissionId, IReadOnlyList<ILimitedMissionPatternEntity> patterns,
        IReadOnlyList<ILimitedMissionDetailEntity> details)
    {
        var dealt = GetActiveLimitedMissions().Where(row => row.LimitedMissionId == limitedMissionId).ToLookup(row => row.MissionDetailId);
        var detailsOf = details.ToLookup(detail => (detail.PatternId, detail.MissionTemplateId, detail.LimitedMissionPatternIndex));
        List<PlayerMissionLimitedRecord> outdated = [], added = [];
        foreach (var pattern in patterns)
        {
            if (MissionAPI.GetMissionTemplateEntity(pattern.MissionTemplateId) is not { } template) continue;
            var subject = new MissionSubject(pattern.Value1, pattern.Value2, pattern.Value3, pattern.Value4);
            var key = BuildMissionKey(template.Key, subject);
            // Today's login was counted before this mission was created.
            var isLoggedIn = template.Key == AllLoginCount && DateAPI.IsDailyMissionSameDay();
            foreach (var detail in detailsOf[(pattern.PatternId, pattern.MissionTemplateId, pattern.Id)])
            {
                var steps = dealt[detail.LimitedMissionDetailId];
                outdated.AddRange(steps.Where(row => row.MissionKey != key));
                if (steps.Any(row => row.MissionKey == key)) continue;
                added.Add(new()
                {
                    LimitedMissionId = limitedMissionId, MissionDetailId = detail.LimitedMissionDetailId, PatternId = detail.PatternId,
                    MissionTemplateId = pattern.MissionTemplateId, MissionKey = key,
                    LimitedMissionPatternIndex = detail.LimitedMissionPatternIndex,
                    Progress = isLoggedIn ? Math.Min(1, detail.ClearCount) : GetInitialProgress(template, subject, detail.ClearCount),
                    ProgressMax = detail.ClearCount, IsNew = true, CreatedAt = NowText,
                });
            }
        }
        if (outdated.Count + added.Count == 0) return;
        var campaign = MissionAPI.GetLimitedMissionEntities().FirstOrDefault(row => row.LimitedMissionId == limitedMissionId);
        long? begin = campaign is null ? null : TimeUtility.ParseToSeconds(campaign.StartDate);
        var away = TakeRetired(added, row => (row.LimitedMissionId, row.MissionDetailId), _ => begin);
        Store.InTransaction(() =>
        {
            Retire(outdated);
            Store.ChangeList(away, row => row.IsLogicalDeleted = false);
            Store.AddList(added);
        });
    }

    public static List<PlayerMissionLimitedRecord> RetireEndedLimitedMissions()
    {
        var open = OpenCampaigns();
        var ended = GetActiveLimitedMissions().FindAll(row => !open.Contains(row.LimitedMissionId));
        Retire(ended);
        return ended;
    }

    public static HashSet<int> OpenCampaigns() => [.. MissionAPI.GetAvailableLimitedMissionEntities().Select(row => row.LimitedMissionId)];
    static void Retire<T>(List<T> missions) where T : class, IPlayerMissionRecord =>
        Store.ChangeList(missions, row => row.IsLogicalDeleted = true);

    /// <summary>
    /// Finds missions that were removed because the device's clock was ahead, past
    /// their end. When it is right again, they continue where the player left off.
    /// </summary>
    /// <param name="added">The missions to add. Those that are found are taken out of it.</param>
    /// <param name="beginOf">Returns when a mission's current term began, or null if it is always available.</param>
    static List<T> TakeRetired<T>(List<T> added, Func<T, (int, int)> stepOf, Func<T, long?> beginOf) where T : class, IPlayerMissionRecord
    {
        if (!added.Exists(row => beginOf(row) is not null)) return [];
        var away = Store.Read<T>()
            .Where(row => row.IsLogicalDeleted && TimeUtility.ParseToSeconds(row.CreatedAt) >= beginOf(row))
            .ToLookup(row => (stepOf(row), row.MissionKey));
        var found = added.Select(row => away[(stepOf(row), row.MissionKey)].LastOrDefault()).OfType<T>().ToList();
        added.RemoveAll(row => away.Contains((stepOf(row), row.MissionKey)));
        return found;
    }

    // Marking as seen or received

    public static void SetDailyNew(int detailId, bool isNew) => Store.Change(FindDaily(detailId), row => row.IsNew = isNew);
    public static void SetMainNew(int detailId, bool isNew) => Store.Change(FindMain(detailId), row => row.IsNew = isNew);
    public static void SetLimitedNew(int limitedMissionId, int detailId, bool isNew) =>
        Store.Change(FindLimited(limitedMissionId, detailId), row => row.IsNew = isNew);

    /// <summary>
    /// Marks the reward as received, but only in memory until <see cref="SaveMissions"/>: if the game ends before the
    /// reward is granted, the mission still offers it.
    /// </summary>
    public static void SetDailyReceived(int detailId, bool isReceived, string receivedAt, bool sendLog) =>
        SetReceived(FindDaily(detailId), MissionCategory.Daily, detailId, isReceived, receivedAt, sendLog);

    /// <inheritdoc cref="SetDailyReceived"/>
    public static void SetMainReceived(int detailId, bool isReceived, string receivedAt, bool sendLog) =>
        SetReceived(FindMain(detailId), MissionCategory.Main, detailId, isReceived, receivedAt, sendLog);

    /// <inheritdoc cref="SetDailyReceived"/>
    public static void SetLimitedReceived(int limitedMissionId, int detailId, bool isReceived, string receivedAt, bool sendLog) =>
        SetReceived(FindLimited(limitedMissionId, detailId), MissionCategory.Limited, detailId, isReceived, receivedAt, sendLog);

    static void SetReceived(IPlayerMissionRecord? mission, MissionCategory category, int detailId, bool isReceived, string receivedAt,
        bool sendLog)
    {
        if (mission is null) return;
        mission.IsReceived = isReceived;
        mission.ReceivedAt = isReceived ? receivedAt : "";
        if (isReceived && sendLog) ActionLog.Send(ActionLogType.ReceiveMissionReward, $"{category},{detailId}");
    }

    static PlayerMissionDailyRecord? FindDaily(int detailId) =>
        Player.PlayerMissionDailyList.Find(row => row.MissionDetailId == detailId && IsActive(row));
    static PlayerMissionMainRecord? FindMain(int detailId) =>
        Player.PlayerMissionMainList.Find(row => row.MainMissionDetailId == detailId && IsActive(row));

    /// <summary>Needs both ids, because several campaigns can have missions with the same id.</summary>
    static PlayerMissionLimitedRecord? FindLimited(int limitedMissionId, int detailId) =>
        Player.PlayerMissionLimitedList.Find(row => row.LimitedMissionId == limitedMissionId && row.MissionDetailId == detailId
            && IsActive(row));

    public static void SaveMissions(MissionCategory category)
    {
        if (category == MissionCategory.Daily) Player.SavePlayerMissionDailyList();
        else if (category == MissionCategory.Main) Player.SavePlayerMissionMainList();
        else if (category == MissionCategory.Limited) Player.SavePlayerMissionLimitedList();
    }

    // Queries

    public static PlayerMissionMainRecord? FindMainMissionByKey(string key)
    {
        if (MissionAPI.GetMissionTemplateEntity(key) is not { } template) return null;
        return Player.PlayerMissionMainList.Find(row => row.MissionTemplateId == template.MissionTemplateId && IsActive(row));
    }

    public static (int Completed, int Total) CountLimitedCleared(int limitedMissionId)
    {
        var missions = GetActiveLimitedMissions().FindAll(row => row.LimitedMissionId == limitedMissionId);
        return (missions.Count(row => row.Progress >= row.ProgressMax), missions.Count);
    }
}
