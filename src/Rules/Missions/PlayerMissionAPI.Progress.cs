/*
 * Moves the player's daily, main and limited missions on when something happens in the game.
 * AddProgressByKey expands an event into the keys it fits, and AddProgress adds the amount to the
 * open missions with each key. SetProgressByKey instead stores a value, either as a best that only
 * rises or as an exact replacement. All these paths end in Update, which goes through the three
 * stored lists, caps the progress, saves the changed rows and logs completions.
 */
using System.Globalization;

namespace Ostra;

/// <summary>
/// This part: what happens in the game moves missions on. A mission's key is a name and four values, 0 for any; an event
/// reaches every key that it fits.
/// </summary>
public static partial class PlayerMissionAPI
{
    /// <summary>
    /// The last keys that UpTo produces. A mission whose limit lies above them isn't reached, so
    /// raise them when the master data allows larger limits.
    /// </summary>
    const int MostTurns = 30, HighestRarity = 3, LargestTeam = 6;

    /// <summary>
    /// Keys are compared as whole text, so the format must match the stored MissionKey exactly:
    /// "clear_stage" with 2 and 5 gives "clear_stage.2.5.0.0". The invariant culture keeps the
    /// numbers the same on every device.
    /// </summary>
    public static string BuildMissionKey(string name, int a = 0, int b = 0, int c = 0, int d = 0) =>
        string.Create(CultureInfo.InvariantCulture, $"{name}.{a}.{b}.{c}.{d}");

    // Counting

    public static void AddProgressByKey(string name, int a = 0, int b = 0, int c = 0, int d = 0, int amount = 1)
    {
        // Each combination runs a full Update over the three lists, so a key that comes up twice
        // would move its missions twice.
        foreach (var (x, y, z, w) in Combinations(name, a, b, c, d)) AddProgress(name, x, y, z, w, amount);
    }

    static IEnumerable<(int, int, int, int)> Combinations(string name, int a, int b, int c, int d)
    {
        // Decides which values a name uses; the others are dropped. A new mission name needs a
        // case here, or it falls to the default and moves only its total.
        switch (name)
        {
            case "remove_piece" or "remove_obstacle_piece" or "remove_special_piece" or "parts_get" or "idle_clear_boss_stage":
                return [(0, 0, 0, 0), (a, 0, 0, 0)];
            // With a at 0 the second key would equal the first and the total would move twice,
            // hence the check.
            case "play_raid_stage" or "first_clear_raid_stage" or "clear_raid_boss_stage" or "clear_marathon_boss_stage_color" or "clear_marathon_boss_stage_character":
                return a >= 1 ? [(0, 0, 0, 0), (a, 0, 0, 0)] : [(0, 0, 0, 0)];
            // There is no total for these names, so an id below 1 reaches nothing.
            case "clear_stage_character" or "clear_stage_uniq_character":
                return a >= 1 ? [(a, 0, 0, 0)] : [];
            // Either value can be left open: 3 and 7 reach 3.7, 3.0, 0.7 and 0.0, each followed by
            // .0.0.
            case "support_card" or "support_card_uniq" or "play_marathon_stage" or "clear_marathon_stage" or "first_clear_marathon_stage"
                or "play_marathon_boss_stage" or "clear_marathon_boss_stage" or "clear_raid_stage" or "clear_raid_boss_stage_character" or "clear_raid_boss_stage_color":
                return [(0, 0, 0, 0), (a, 0, 0, 0), (0, b, 0, 0), (a, b, 0, 0)];
            // Three values that can each be left open give eight keys.
            case "character" or "character_uniq":
                return [(0, 0, 0, 0), (a, 0, 0, 0), (0, b, 0, 0), (a, b, 0, 0), (0, 0, c, 0), (a, 0, c, 0), (0, b, c, 0), (a, b, c, 0)];
            case "play_stage" or "clear_stage" or "first_clear_stage" or "play_training_stage" or "clear_training_stage" or "first_clear_training_stage":
                return OfStage(a, b, c, d);
            // Only the exact value counts; a mission with 0 isn't reached unless the event's own
            // value is 0.
            case "play_stage_country" or "clear_stage_country" or "defeat_enemy" or "gacha" or "box_gacha" or "get_item" or "use_item" or "parts_level"
                or "mini_game_play_count" or "play_stage_character_count":
                return [(a, 0, 0, 0)];
            case "mini_game_create_chara_count" or "twitter_post":
                return [(a, b, 0, 0)];
            // "In so many turns or fewer", "with so many or fewer": every larger limit is met as well.
            case "clear_stage_turn":
                // A clear in 28 turns reaches the keys for 28, 29 and 30.
                return UpTo(MostTurns, a).Select(turns => (turns, 0, 0, 0));
            case "clear_stage_deck_rarity":
                // Rarity 2 on stage 105 reaches rarities 2 and 3, each for any stage and for stage
                // 105.
                return UpTo(HighestRarity, a).SelectMany(rarity => WithStage(rarity, b));
            case "clear_stage_deck_character_count":
                return UpTo(LargestTeam, a).SelectMany(count => WithStage(count, b));
            default:
                return [(0, 0, 0, 0)];
        }
    }

    /// <summary>
    /// The end comes first in the parameters. A start beyond it, such as 35 turns with an end of
    /// 30, would give Range a negative count and throw; Max makes that an empty range.
    /// </summary>
    static IEnumerable<int> UpTo(int last, int first) => Enumerable.Range(first, Math.Max(0, last - first + 1));
    static IEnumerable<(int, int, int, int)> WithStage(int value, int stage) => stage >= 1 ? [(value, 0, 0, 0), (value, stage, 0, 0)] : [(value, 0, 0, 0)];

    static IEnumerable<(int, int, int, int)> OfStage(int a, int b, int c, int d)
    {
        yield return (0, 0, 0, 0);
        if (a < 1) yield break;
        yield return (a, 0, 0, 0);
        if (b >= 1) yield return (a, b, 0, 0);
        if (b >= 1 && c >= 1) yield return (a, b, c, 0);
        if (b >= 1 && c >= 1 && d >= 1) yield return (a, b, c, d);
        // The last value also counts within the whole of a, whichever b and c the event had.
        if (d >= 1) yield return (a, 0, 0, d);
    }

    /// <summary>For the second character of a pair; what counts for the first alone was counted there.</summary>
    public static void AddCharacterProgress(string name, int a, int b = 0, int c = 0, int d = 0, int amount = 1)
    {
        // For "character" these are the four of the eight keys that contain b. The keys without it
        // moved with the first character, and moving them again would count the pair twice.
        IEnumerable<(int, int, int, int)> combinations = name switch
        {
            "character" or "character_uniq" => [(0, b, 0, 0), (a, b, 0, 0), (0, b, c, 0), (a, b, c, 0)],
            "play_stage_character_count" => [(a, 0, 0, 0)],
            "clear_stage_character" when a >= 1 => [(a, 0, 0, 0)],
            _ => [],
        };
        foreach (var (x, y, z, w) in combinations) AddProgress(name, x, y, z, w, amount);
    }

    public static void AddProgress(string name, int a, int b, int c, int d, int amount)
    {
        var key = BuildMissionKey(name, a, b, c, d);
        // Collected once for each key rather than for each row. Only rows with a LimitedMissionId
        // are checked against it; daily and main rows pass null and skip the check.
        var open = MissionAPI.GetAvailableLimitedMissionEntities().Select(row => row.LimitedMissionId).ToHashSet();
        Update(mission => mission.Key == key && mission.IsOpen && (mission.LimitedMissionId is not { } id || open.Contains(id)),
            mission => mission.Progress + amount);
    }

    // Absolute values

    public static void SetProgressByKey(string name, int a, int b, int c, int d, int value)
    {
        // For these names the four values are ignored, and every open mission whose key starts
        // with the name and a dot is raised. The dot keeps a name from matching a longer one.
        if (name is "marathon_stage_total_score" or "max_total_power" or "player_level" or "max_combo_piece" or "hideout_action"
            or "marathon_stage_high_score" or "friend" or "hideout_character_set" or "furniture_set") RaiseProgressTo(name, value);
        else SetProgress(name, a, b, c, d, value);
    }

    /// <summary>A best value: it never goes down.</summary>
    public static void RaiseProgressTo(string name, int value) =>
        Update(mission => mission.IsOpen && mission.Key.StartsWith(name + ".", StringComparison.Ordinal) && mission.Progress < value, _ => value);

    /// <summary>
    /// Replaces the progress whatever it was, so a smaller value lowers it.
    /// </summary>
    public static void SetProgress(string name, int a, int b, int c, int d, int value)
    {
        var key = BuildMissionKey(name, a, b, c, d);
        Update(mission => mission.IsOpen && mission.Key == key, _ => value);
    }

    // The three kinds of missions are stored apart and move on alike.

    readonly record struct Step(string Key, int Progress, int ProgressMax, bool IsRetired, int? LimitedMissionId)
    {
        /// <summary>
        /// A mission at its maximum is closed, which keeps it from being completed and logged a
        /// second time.
        /// </summary>
        public bool IsOpen => !IsRetired && Progress < ProgressMax;
    }

    /// <summary>
    /// Both functions see a Step made from the row, so the callers needn't know the three row
    /// types. The loops differ only in the row's ids and the text logged.
    /// </summary>
    static void Update(Func<Step, bool> concerns, Func<Step, int> progressOf)
    {
        var player = DataContainers.Instance.PlayerData;
        var now = TimeUtility.FormatDate(TimeUtility.NowSeconds);
        // Goes through a copy, so that the list itself may change while rows are being saved.
        foreach (var row in player.PlayerMissionDailyList.ToArray())
        {
            if (Advance(new(row.MissionKey, row.Progress, row.ProgressMax, row.IsLogicalDeleted, null)) is not { } progress) continue;
            row.Progress = progress;
            if (progress >= row.ProgressMax) row.CompletedAt = Complete($"Daily,{row.MissionDetailId}");
            RecordStore.Instance.Save(row);
        }
        foreach (var row in player.PlayerMissionMainList.ToArray())
        {
            if (Advance(new(row.MissionKey, row.Progress, row.ProgressMax, row.IsLogicalDeleted, null)) is not { } progress) continue;
            row.Progress = progress;
            if (progress >= row.ProgressMax) row.CompletedAt = Complete($"Main,{row.MainMissionDetailId}");
            RecordStore.Instance.Save(row);
        }
        foreach (var row in player.PlayerMissionLimitedList.ToArray())
        {
            if (Advance(new(row.MissionKey, row.Progress, row.ProgressMax, row.IsLogicalDeleted, row.LimitedMissionId)) is not { } progress) continue;
            row.Progress = progress;
            if (progress >= row.ProgressMax) row.CompletedAt = Complete($"Limited,{row.LimitedMissionId},{row.MissionDetailId}");
            RecordStore.Instance.Save(row);
        }

        // Null means that the mission isn't concerned, while 0 is a valid progress. A mission at 8
        // of 10 that gains 5 ends at 10.
        int? Advance(Step step) => concerns(step) ? Math.Min(progressOf(step), step.ProgressMax) : null;

        // Logs the completion as well as returning the time, so call it only when the maximum is
        // reached. All missions completed in one Update get the same time.
        string Complete(string mission)
        {
            GameApi.Instance.LogAction(ActionLogType.ClearMission, mission);
            return now;
        }
    }
}
