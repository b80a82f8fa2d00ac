/*
 * Holds the rules by which mini-game missions are handed out, advanced, marked and saved. An event
 * enters through AddProgressByKey, which picks by key how to match it; the matching methods select
 * rows by the text of MissionKey and pass each one to the Advance overload that writes, saves and
 * logs it. The rows are the player's own records in memory, shared by all methods, and retired
 * ones stay in the lists with IsLogicalDeleted set. Marking a reward as received is the exception
 * to saving at once: it needs a later SaveMissions.
 */
using System.Globalization;

namespace Ostra;

/// <summary>
/// The player's progress in the missions of the mini-games. The games report events by key and subject, which advances every mission that fits both.
/// </summary>
public static class MiniGameMissionAPI
{
    /// <summary>
    /// Times are stored in the records as text, so they are formatted here, in one way for creation
    /// and completion.
    /// </summary>
    static string Now => TimeUtility.FormatDate(TimeUtility.Now);

    /// <summary>
    /// Retired rows are included; use GetActiveDailyMissions to leave them out.
    /// </summary>
    public static IReadOnlyList<PlayerMiniGameMissionDailyRecord> GetDailyMissions() => Player.PlayerMiniGameMissionDailyList;
    public static IReadOnlyList<PlayerMiniGameMissionMainRecord> GetMainMissions() => Player.PlayerMiniGameMissionMainList;
    /// <summary>
    /// FindAll makes a new list but keeps the same record objects, so a change to a row in the
    /// result changes the player's data in memory.
    /// </summary>
    public static List<PlayerMiniGameMissionDailyRecord> GetActiveDailyMissions() =>
        Player.PlayerMiniGameMissionDailyList.FindAll(row => !row.IsLogicalDeleted);
    public static List<PlayerMiniGameMissionMainRecord> GetActiveMainMissions() =>
        Player.PlayerMiniGameMissionMainList.FindAll(row => !row.IsLogicalDeleted);
    public static List<PlayerMiniGameMissionDailyRecord> GetActiveDailyMissionsOfPattern(int patternId) =>
        GetActiveDailyMissions().FindAll(row => row.PatternId == patternId);
    public static List<PlayerMiniGameMissionMainRecord> GetActiveMainMissionsOfGroup(int groupId) =>
        GetActiveMainMissions().FindAll(row => row.MainMissionGroupId == groupId);
    public static bool HasDailyPattern(int patternId) => GetActiveDailyMissionsOfPattern(patternId).Count > 0;

    /// <summary>
    /// The result is stored in the record and later compared as text, so a new format would no
    /// longer match missions that were already handed out. AddThresholdProgress also relies on the
    /// fourth number standing last.
    /// </summary>
    public static string BuildMissionKey(string key, MissionSubject subject) => $"{key}.{subject}";

    // Handing out

    /// <param name="retireAll">Whether to remove yesterday's missions.</param>
    public static void AddDailyMissions(IEnumerable<IMiniGameDailyMissionDetailEntity> missions, bool retireAll)
    {
        // Collects retired and new rows alike, so that one SaveList writes both.
        List<PlayerMiniGameMissionDailyRecord> changed = [];
        if (retireAll)
        {
            // Must come before new rows are added, as the loop below retires everything in the
            // list at that moment.
            changed.AddRange(Player.PlayerMiniGameMissionDailyList);
            foreach (var row in changed) row.IsLogicalDeleted = true;
        }
        // Asked for once and then counted up here, because the new rows aren't in the store until
        // SaveList. A mission without a template is skipped and uses up no id.
        var id = Store.NextId<PlayerMiniGameMissionDailyRecord>();
        var now = Now;
        foreach (var mission in missions)
            if (FindTemplate(mission.MissionTemplateId) is { } template)
                changed.Add(new()
                {
                    Id = id++, MissionDetailId = mission.DailyMissionDetailId, PatternId = mission.PatternId,
                    MissionTemplateId = mission.MissionTemplateId,
                    MissionKey = BuildMissionKey(template.Key, new(mission.Value1, mission.Value2, mission.Value3, mission.Value4)),
                    ProgressMax = mission.ClearCount, IsNew = true, CreatedAt = now, CompletedAt = "", ReceivedAt = "",
                });
        // Save first, then reload: the new rows were only in the local list, and reading them back
        // brings them into the player's list.
        Store.SaveList(changed);
        Player.LoadPlayerMiniGameMissionDailyList();
    }

    /// <summary>Applies changes of the master data: adds new missions, restarts changed ones, and lowers goals, but doesn't raise them.</summary>
    public static void SyncMainMissions(IEnumerable<IMiniGameMainMissionEntity> missions,
        IReadOnlyCollection<IMiniGameMainMissionDetailEntity> details)
    {
        List<PlayerMiniGameMissionMainRecord> changed = [];
        var id = Store.NextId<PlayerMiniGameMissionMainRecord>();
        var now = Now;
        foreach (var mission in missions)
        {
            // Without a template there is no key to compare, so the mission is skipped and its
            // existing steps stay as they are.
            if (FindTemplate(mission.MissionTemplateId) is not { } template) continue;
            var key = BuildMissionKey(template.Key, new(mission.Value1, mission.Value2, mission.Value3, mission.Value4));
            foreach (var detail in details.Where(detail => detail.MainMissionId == mission.MainMissionId))
            {
                // The player's active rows for this step. They are the same objects as in the
                // player's list, not copies.
                var steps = Player.PlayerMiniGameMissionMainList
                    .FindAll(row => !row.IsLogicalDeleted && row.MainMissionDetailId == detail.MainMissionDetailId);
                // A different key means that something else is counted, so the old progress can't
                // be carried over. The row is retired, and a fresh one starts from the new key.
                foreach (var old in steps.FindAll(row => row.MainMissionId == detail.MainMissionId && row.MissionKey != key))
                {
                    old.IsLogicalDeleted = true;
                    changed.Add(old);
                }
                // Rows retired just above are still in steps, so the flag is tested again. If none
                // is left, a new row is added.
                if (steps.Find(row => !row.IsLogicalDeleted) is { } known)
                {
                    // With a stored goal of 10, a master goal of 5 lowers it to 5, while 10 or 20
                    // leaves the row alone and out of the save.
                    if (detail.ClearCount >= known.ProgressMax) continue;
                    known.ProgressMax = detail.ClearCount;
                    changed.Add(known);
                }
                else
                    changed.Add(new()
                    {
                        Id = id++, MainMissionGroupId = mission.MainMissionGroupId, MainMissionDetailId = detail.MainMissionDetailId,
                        MainMissionId = detail.MainMissionId,
                        MissionTemplateId = mission.MissionTemplateId, MissionKey = key, ProgressMax = detail.ClearCount, IsNew = true,
                        CreatedAt = now, CompletedAt = "", ReceivedAt = "",
                    });
            }
        }
        Store.SaveList(changed);
    }

    // Marking as seen or received

    public static void SetDailyNew(int detailId, bool isNew) => SetNew(FindDaily(detailId), isNew);
    /// <summary>
    /// Saved at once. An id without an active mission is ignored.
    /// </summary>
    public static void SetMainNew(int detailId, bool isNew) => SetNew(FindMain(detailId), isNew);

    /// <summary>Changes memory only. Call <see cref="SaveMissions"/> when the reward has been granted.</summary>
    public static void SetDailyReceived(int detailId, bool isReceived, string receivedAt, bool sendLog) =>
        SetReceived(FindDaily(detailId), MissionCategory.Daily, detailId, isReceived, receivedAt, sendLog);

    /// <inheritdoc cref="SetDailyReceived"/>
    public static void SetMainReceived(int detailId, bool isReceived, string receivedAt, bool sendLog) =>
        SetReceived(FindMain(detailId), MissionCategory.Main, detailId, isReceived, receivedAt, sendLog);

    public static void SaveMissions(MissionCategory category)
    {
        // Writes the whole list of the category, retired rows included, since SetReceived doesn't
        // record which rows it changed. Other categories write nothing.
        if (category == MissionCategory.Main) Store.SaveList([.. Player.PlayerMiniGameMissionMainList]);
        else if (category == MissionCategory.Daily) Store.SaveList([.. Player.PlayerMiniGameMissionDailyList]);
    }

    // Progress

    /// <param name="done">The first number is the game. The meaning of the others depends on the key.</param>
    public static void AddProgressByKey(string key, MissionSubject done, int amount)
    {
        // What is still being played at midnight counts for the new day.
        if (DateAPI.IsMiniGameDailyMissionDue()) MiniGameMissionBuilder.PrepareDailyMissions();
        // Where only this number is passed on, the rest of the reported subject is dropped, so the
        // mission matches whatever stage or piece was involved.
        var game = done.First;
        // A key that isn't listed here advances nothing.
        switch (key)
        {
            case MissionKeys.MiniGamePlayCount or MissionKeys.MiniGameClearMission:
                AddProgress(key, game, amount);
                break;
            case MissionKeys.MiniGameCreateCharaCount:
                AddProgress(key, new(game, done.Second), amount);
                break;
            case MissionKeys.MiniGameClearStage:
                // A cleared stage counts for missions about the game as a whole, then for those
                // about that very stage. If no stage was reported, the second call is left out.
                AddProgress(key, game, amount);
                if (done.Second != 0) AddProgress(key, new(game, done.Second), amount);
                break;
            case MissionKeys.MiniGameCreateCharaMaxCount or MissionKeys.MiniGameMergeMaxCount:
                // The third number is cleared because the stored key has to match on everything
                // before the threshold. The fourth carries the achieved value.
                AddThresholdProgress(key, done with { Third = 0 }, amount);
                break;
            case MissionKeys.MiniGameMaxScore:
                // Here the amount is the score itself, not an increase.
                RaiseProgressTo(key, game, amount);
                break;
        }
    }

    /// <summary>
    /// Stops at the goal: 8 of 10 plus 5 gives 10. Missions that are already complete are passed
    /// over by Advance.
    /// </summary>
    public static void AddProgress(string key, MissionSubject subject, int amount) =>
        Advance(BuildMissionKey(key, subject), mission => Math.Min(mission.ProgressMax, mission.Progress + amount));

    /// <summary>
    /// The value replaces the count without a limit, so it can lower the progress or exceed the
    /// goal. Completed missions aren't touched.
    /// </summary>
    public static void SetProgress(string key, MissionSubject subject, int value) => Advance(BuildMissionKey(key, subject), _ => value);

    /// <summary>
    /// Takes a finished mission key, not a key and subject. The value replaces the count, capped at
    /// the goal; BuildMissionList calls this only when its count of finished missions is higher
    /// than the stored one.
    /// </summary>
    public static void SetDailyProgress(string missionKey, int value)
    {
        if (value == 0) return;
        foreach (var mission in GetActiveDailyMissions().Where(row => row.MissionKey == missionKey && row.Progress < row.ProgressMax))
            Advance(mission, Math.Min(mission.ProgressMax, value));
    }

    /// <summary>Raises the progress to a new best score, even above the mission's goal.</summary>
    public static void RaiseProgressTo(string key, MissionSubject subject, int value)
    {
        // There is no test against the goal, so completed missions keep rising: with a goal of
        // 1000, a score of 1500 turns 1200 into 1500 without a second completion. A lower or equal
        // score changes nothing.
        var text = BuildMissionKey(key, subject);
        foreach (var mission in Missions().Where(mission => mission.MissionKey == text && mission.Progress < value))
            Advance(mission, value);
    }

    /// <summary>Advances missions whose key ends in a threshold that was reached.</summary>
    /// <param name="achieved">The last number is the value that was achieved.</param>
    public static void AddThresholdProgress(string key, MissionSubject achieved, int amount)
    {
        // With the fourth number set to 0 the key ends in that single digit. Cutting it off leaves
        // the part that all thresholds have in common.
        var prefix = BuildMissionKey(key, achieved with { Fourth = 0 })[..^1];
        // What follows the prefix is the mission's threshold. For an achieved value of 7, missions
        // with 5 or 7 advance and one with 10 doesn't. A threshold of 0 is valid, which is why the
        // test is for 0 or more.
        var reached = Missions().Where(mission => mission.Progress < mission.ProgressMax
            && mission.MissionKey.StartsWith(prefix, StringComparison.Ordinal)
            && ThresholdOf(mission.MissionKey[prefix.Length..], achieved.Fourth) >= 0);
        foreach (var mission in reached) Advance(mission, Math.Min(mission.ProgressMax, mission.Progress + amount));
    }

    /// <summary>Returns -1 if the threshold isn't reached.</summary>
    public static int ThresholdOf(string text, int value) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out var threshold) && value >= threshold ? threshold : -1;

    /// <summary>
    /// The function receives the record before it is changed, so it can build on the current
    /// progress.
    /// </summary>
    static void Advance(string key, Func<IPlayerMissionRecord, int> progress)
    {
        // Completed missions are left out, so their progress and completion time stay as they are.
        foreach (var mission in Missions().Where(mission => mission.MissionKey == key && mission.Progress < mission.ProgressMax))
            Advance(mission, progress(mission));
    }

    static void Advance(IPlayerMissionRecord mission, int progress)
    {
        // Worked out before the progress is overwritten, since it needs the old value. Going from
        // 9 to 10 of 10 completes the mission; from 10 to 12 doesn't, so the time is set and the
        // log sent only on crossing the goal.
        var completes = mission.Progress < mission.ProgressMax && progress >= mission.ProgressMax;
        mission.Progress = progress;
        if (completes) mission.CompletedAt = Now;
        // Comes after CompletedAt is set, so that one write holds both, and before the log is
        // sent.
        Save(mission);
        if (!completes) return;
        if (mission is PlayerMiniGameMissionDailyRecord daily)
            SendMissionLog(ActionLogType.ClearMission, MissionType.MiniGameDaily, daily.MissionDetailId);
        if (mission is PlayerMiniGameMissionMainRecord main)
            SendMissionLog(ActionLogType.ClearMission, MissionType.MiniGameMain, main.MainMissionDetailId);
    }

    public static void SendMissionLog(ActionLogType log, MissionType type, int id) => ActionLog.Send(log, $"{type},{id}");

    /// <summary>
    /// Builds a new list on each call, daily missions first, without retired rows.
    /// </summary>
    static List<IPlayerMissionRecord> Missions() => [.. GetActiveDailyMissions(), .. GetActiveMainMissions()];
    static PlayerMiniGameMissionDailyRecord? FindDaily(int detailId) =>
        GetActiveDailyMissions().Find(row => row.MissionDetailId == detailId);
    static PlayerMiniGameMissionMainRecord? FindMain(int detailId) =>
        GetActiveMainMissions().Find(row => row.MainMissionDetailId == detailId);
    /// <summary>
    /// Gives null for an unknown template or a missing list; callers then skip the mission.
    /// </summary>
    static MissionTemplateEntity? FindTemplate(int id) =>
        DataContainers.Instance.Mission.MissionTemplateList?.Find(row => row.MissionTemplateId == id);

    static void SetNew(IPlayerMissionRecord? mission, bool isNew)
    {
        if (mission is null) return;
        mission.IsNew = isNew;
        Save(mission);
    }

    static void SetReceived(IPlayerMissionRecord? mission, MissionCategory category, int id, bool isReceived, string receivedAt,
        bool sendLog)
    {
        // An id without an active mission is ignored, and no log is sent for it.
        if (mission is null) return;
        mission.IsReceived = isReceived;
        // Taking the mark back clears the time, whatever text was passed.
        mission.ReceivedAt = isReceived ? receivedAt : "";
        if (isReceived && sendLog) ActionLog.Send(ActionLogType.ReceiveMiniGameMissionReward, $"{category},{id}");
    }

    static void Save(IPlayerMissionRecord mission)
    {
        // Tests for the concrete type because Store is called with the daily or the main record,
        // not with the shared interface.
        if (mission is PlayerMiniGameMissionDailyRecord daily) Store.Save(daily);
        else if (mission is PlayerMiniGameMissionMainRecord main) Store.Save(main);
    }
}
