/*
 * Turns game events into progress on the player's daily, main and limited missions. Counting
 * methods build the keys that an event fits and add an amount; growth methods compare an old and a
 * new value against each mission's key; the absolute ones set a value or raise it to a new best.
 * All of them end in Advance, which picks the active, unfinished missions that would really
 * change, caps them at their goal, and notes and logs completion. Matching is by key text, so
 * names and the order of the four values must agree exactly with the stored keys.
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
    /// Upper ends for UpTo. A mission whose limit lies above one of these is never reached, because
    /// no key is built for it.
    /// </summary>
    const int MostTurns = 30, HighestRarity = 3, LargestTeam = 6;

    /// <summary>
    /// Gives, for example, "gacha.5.0.0.0" for a = 5. All four values are written even when they
    /// are 0, since keys are compared as whole text.
    /// </summary>
    public static string BuildMissionKey(string name, int a = 0, int b = 0, int c = 0, int d = 0) =>
        string.Create(CultureInfo.InvariantCulture, $"{name}.{a}.{b}.{c}.{d}");

    // Counting

    public static void AddProgressByKey(string name, int a = 0, int b = 0, int c = 0, int d = 0, int amount = 1) => Add(name, Combinations(name, a, b, c, d), amount);

    /// <summary>
    /// Reaches only the one key given, without the wider ones that contain zeros.
    /// </summary>
    public static void AddProgress(string name, int a, int b, int c, int d, int amount) => Add(name, [(a, b, c, d)], amount);

    static void Add(string name, IEnumerable<(int A, int B, int C, int D)> values, int amount)
    {
        // Where a value is 0 itself, several combinations are the same one.
        var keys = values.Select(value => BuildMissionKey(name, value.A, value.B, value.C, value.D)).ToHashSet();
        // A mission gets the amount once, however many combinations were built. Only counting asks
        // for open campaigns; growth and absolute values don't apply that check.
        Advance(mission => keys.Contains(mission.MissionKey), mission => mission.Progress + amount, onlyOpenCampaigns: true);
    }

    /// <summary>
    /// Lists the values of all keys that an event moves. Which zeros are allowed depends on the
    /// name, so a new mission name needs a case here unless it only ever uses the key with four
    /// zeros.
    /// </summary>
    static IEnumerable<(int, int, int, int)> Combinations(string name, int a, int b, int c, int d)
    {
        switch (name)
        {
            case "remove_piece" or "remove_obstacle_piece" or "remove_special_piece" or "parts_get" or "idle_clear_boss_stage":
                return [(0, 0, 0, 0), (a, 0, 0, 0)];
            case "play_raid_stage" or "first_clear_raid_stage" or "clear_raid_boss_stage" or "clear_marathon_boss_stage_color" or "clear_marathon_boss_stage_character":
                return a >= 1 ? [(0, 0, 0, 0), (a, 0, 0, 0)] : [(0, 0, 0, 0)];
            case "clear_stage_character" or "clear_stage_uniq_character":
                // There is no general key for these names, so without a character nothing is
                // counted.
                return a >= 1 ? [(a, 0, 0, 0)] : [];
            case "support_card" or "support_card_uniq" or "play_marathon_stage" or "clear_marathon_stage" or "first_clear_marathon_stage"
                or "play_marathon_boss_stage" or "clear_marathon_boss_stage" or "clear_raid_stage" or "clear_raid_boss_stage_character" or "clear_raid_boss_stage_color":
                return [(0, 0, 0, 0), (a, 0, 0, 0), (0, b, 0, 0), (a, b, 0, 0)];
            case "character" or "character_uniq":
                // All eight ways of keeping or zeroing a, b and c; d is not used.
                return [(0, 0, 0, 0), (a, 0, 0, 0), (0, b, 0, 0), (a, b, 0, 0), (0, 0, c, 0), (a, 0, c, 0), (0, b, c, 0), (a, b, c, 0)];
            case "play_stage" or "clear_stage" or "first_clear_stage" or "play_training_stage" or "clear_training_stage" or "first_clear_training_stage":
                return OfStage(a, b, c, d);
            case "play_stage_country" or "clear_stage_country" or "defeat_enemy" or "gacha" or "box_gacha" or "get_item" or "use_item" or "parts_level"
                or "mini_game_play_count" or "play_stage_character_count":
                return [(a, 0, 0, 0)];
            case "mini_game_create_chara_count" or "twitter_post":
                return [(a, b, 0, 0)];
            // "In so many turns or fewer", "with so many or fewer": every larger limit is met as well.
            case "clear_stage_turn":
                // A stage cleared in 28 turns moves the missions with limits 28, 29 and 30; one
                // cleared in 31 moves none.
                return UpTo(MostTurns, a).Select(turns => (turns, 0, 0, 0));
            case "clear_stage_deck_rarity":
                return UpTo(HighestRarity, a).SelectMany(rarity => WithStage(rarity, b));
            case "clear_stage_deck_character_count":
                return UpTo(LargestTeam, a).SelectMany(count => WithStage(count, b));
            default:
                return [(0, 0, 0, 0)];
        }
    }

    /// <summary>
    /// UpTo(3, 2) gives 2 and 3. When first is beyond last, the count would be negative and Range
    /// would throw, so it is held at 0.
    /// </summary>
    static IEnumerable<int> UpTo(int last, int first) => Enumerable.Range(first, Math.Max(0, last - first + 1));
    static IEnumerable<(int, int, int, int)> WithStage(int value, int stage) => stage >= 1 ? [(value, 0, 0, 0), (value, stage, 0, 0)] : [(value, 0, 0, 0)];

    /// <summary>
    /// Each value counts only together with those before it, except d, which also pairs with a
    /// alone. For (2, 3, 0, 5) the results are (0, 0, 0, 0), (2, 0, 0, 0), (2, 3, 0, 0) and (2, 0,
    /// 0, 5).
    /// </summary>
    static IEnumerable<(int, int, int, int)> OfStage(int a, int b, int c, int d)
    {
        yield return (0, 0, 0, 0);
        if (a < 1) yield break;
        yield return (a, 0, 0, 0);
        if (b >= 1) yield return (a, b, 0, 0);
        if (b >= 1 && c >= 1) yield return (a, b, c, 0);
        if (b >= 1 && c >= 1 && d >= 1) yield return (a, b, c, d);
        if (d >= 1) yield return (a, 0, 0, d);
    }

    /// <summary>For the second character of a pair; what counts for the first alone was counted there.</summary>
    public static void AddCharacterProgress(string name, int a, int b = 0, int c = 0, int d = 0, int amount = 1) => Add(name, name switch
    {
        "character" or "character_uniq" => [(0, b, 0, 0), (a, b, 0, 0), (0, b, c, 0), (a, b, c, 0)],
        "play_stage_character_count" => [(a, 0, 0, 0)],
        "clear_stage_character" when a >= 1 => [(a, 0, 0, 0)],
        _ => [],
    }, amount);

    // Growth: something rose from an old value to a new one

    /// <param name="Threshold">Which of the key's values is the level that must be reached; 0 there counts every step.</param>
    /// <param name="Filters">Which ones must be equal to those of the event, unless they are 0.</param>
    /// <param name="Specific">The one that names the character: the second one of a pair counts only where it is named.</param>
    sealed record GrowthRule(int Threshold, int[] Filters, int Specific, bool CountsSteps = true);

    /// <summary>
    /// Places count from 1, as in the key after its name. The names must be spelled as in the
    /// stored keys, double "l" included, because they serve both for this lookup and as the prefix
    /// to search for. A Specific of 0 means that AddSpecificUpgradeProgress does nothing for that
    /// name.
    /// </summary>
    static readonly Dictionary<string, GrowthRule> GrowthRules = new()
    {
        ["character_level"] = new(1, [2, 3, 4], 3),
        ["character_llimit_break"] = new(3, [1, 2], 1),
        ["character_skill_level"] = new(4, [1, 2, 3], 2),
        ["character_awakening"] = new(3, [1, 2], 1),
        ["support_card_level"] = new(1, [2, 3], 0, CountsSteps: false),
        ["support_card_llimit_break"] = new(2, [1], 0),
    };

    public static void AddUpgradeProgress(string name, int a, int b, int c, int d, int amount, int newValue, int oldValue) =>
        AddGrowth(name, [a, b, c, d], newValue, oldValue, isSpecific: false);

    public static void AddSpecificUpgradeProgress(string name, int a, int b, int c, int d, int amount, int newValue, int oldValue) =>
        AddGrowth(name, [a, b, c, d], newValue, oldValue, isSpecific: true);

    static void AddGrowth(string name, int[] values, int newValue, int oldValue, bool isSpecific)
    {
        // A name without a rule is ignored silently.
        if (!GrowthRules.TryGetValue(name, out var rule) || isSpecific && rule.Specific == 0) return;
        // The dot ends the name, so a longer name that merely begins the same doesn't match.
        Advance(mission => mission.MissionKey.StartsWith(name + ".", StringComparison.Ordinal), mission =>
        {
            var key = ParseKeyValues(mission);
            // Returning the progress unchanged tells Advance to leave the mission out.
            if (isSpecific && key[rule.Specific - 1] < 1 || rule.Filters.Any(place => key[place - 1] >= 1 && key[place - 1] != values[place - 1])) return mission.Progress;
            var threshold = key[rule.Threshold - 1];
            // With a threshold of 10, a rise from 8 to 12 adds 1, and a later one from 12 to 15
            // adds 0, as the level was passed before. With a threshold of 0, the rise from 8 to 12
            // adds 4, or nothing where steps aren't counted.
            var steps = threshold >= 1 ? oldValue < threshold && threshold <= newValue ? 1 : 0 : rule.CountsSteps ? newValue - oldValue : 0;
            return mission.Progress + steps;
        });
    }

    /// <summary>
    /// "character_level.10.0.3.0" gives 10, 0, 3, 0. A part after the name that isn't a number
    /// throws.
    /// </summary>
    public static int[] ParseKeyValues(IMissionProgressView mission) =>
        [.. mission.MissionKey.Split('.').Skip(1).Select(value => int.Parse(value, CultureInfo.InvariantCulture))];

    // Absolute values

    public static void SetProgressByKey(string name, int a, int b, int c, int d, int value)
    {
        // For these names the four values are disregarded, and each mission of that name is
        // raised. Other names need the exact key and take the value as it is.
        if (name is "marathon_stage_total_score" or "max_total_power" or "player_level" or "max_combo_piece" or "hideout_action"
            or "marathon_stage_high_score" or "friend" or "hideout_character_set" or "furniture_set") RaiseProgressTo(name, value);
        else SetProgress(name, a, b, c, d, value);
    }

    /// <summary>A best value: it never goes down.</summary>
    public static void RaiseProgressTo(string name, int value) =>
        Advance(mission => mission.MissionKey.StartsWith(name + ".", StringComparison.Ordinal), mission => Math.Max(mission.Progress, value));

    /// <summary>
    /// Can also lower the progress, but only while the mission is unfinished, since Advance passes
    /// over completed ones.
    /// </summary>
    public static void SetProgress(string name, int a, int b, int c, int d, int value)
    {
        var key = BuildMissionKey(name, a, b, c, d);
        Advance(mission => mission.MissionKey == key, _ => value);
    }

    public static void SetDailyProgress(string name, int a, int b, int c, int d, int value)
    {
        var key = BuildMissionKey(name, a, b, c, d);
        // A value of 0 is ignored, so this can't be used to reset a mission.
        if (value != 0) Advance(mission => mission is PlayerMissionDailyRecord && mission.MissionKey == key, _ => value);
    }

    public static void SetLimitedProgress(int limitedMissionId, string name, int a, int b, int c, int d, int value)
    {
        var key = BuildMissionKey(name, a, b, c, d);
        // The same key can occur in several campaigns, so the campaign's id must match too. As
        // with daily missions, 0 changes nothing.
        if (value != 0) Advance(mission => mission is PlayerMissionLimitedRecord limited && limited.LimitedMissionId == limitedMissionId && mission.MissionKey == key, _ => value);
    }

    // The three kinds are stored apart and move on alike: up to the goal, which is noted once.

    static void Advance(Func<IPlayerMissionRecord, bool> concerns, Func<IPlayerMissionRecord, int> progressOf, bool onlyOpenCampaigns = false)
    {
        // Moves already calls progressOf to see whether anything would change, and the update
        // calls it again. The function must therefore only compute, without side effects.
        var daily = Player.PlayerMissionDailyList.FindAll(Moves);
        var main = Player.PlayerMissionMainList.FindAll(Moves);
        var limited = Player.PlayerMissionLimitedList.FindAll(Moves);
        if (onlyOpenCampaigns && limited.Count > 0)
        {
            // The open campaigns are looked up only once a limited mission is known to be
            // concerned.
            var open = OpenCampaigns();
            limited.RemoveAll(row => !open.Contains(row.LimitedMissionId));
        }
        // Most of what happens on the board moves nothing, and then the database is left alone.
        if (daily.Count + main.Count + limited.Count == 0) return;
        Store.Together(() =>
        {
            // The log entry names the type and the mission's id; limited missions need the
            // campaign's id as well.
            Advance(daily, progressOf, row => $"{MissionType.Daily},{row.MissionDetailId}");
            Advance(main, progressOf, row => $"{MissionType.Main},{row.MainMissionDetailId}");
            Advance(limited, progressOf, row => $"{MissionType.Limited},{row.LimitedMissionId},{row.MissionDetailId}");
        });

        // The check against ProgressMax is what keeps a completed mission from being completed and
        // logged again.
        bool Moves(IPlayerMissionRecord mission) => IsActive(mission) && mission.Progress < mission.ProgressMax && concerns(mission) && progressOf(mission) != mission.Progress;
    }

    static void Advance<T>(List<T> missions, Func<IPlayerMissionRecord, int> progressOf, Func<T, string> nameOf) where T : class, IPlayerMissionRecord
    {
        Store.ChangeList(missions, mission =>
        {
            // At 9 of 10, an amount of 5 gives 10, not 14. The equality tests for completion
            // depend on this cap.
            mission.Progress = Math.Min(progressOf(mission), mission.ProgressMax);
            if (mission.Progress == mission.ProgressMax) mission.CompletedAt = NowText;
        });
        // Every mission in the list was below its goal before the change, so those at the goal now
        // have just been completed.
        foreach (var done in missions.Where(mission => mission.Progress == mission.ProgressMax)) ActionLog.Send(ActionLogType.ClearMission, nameOf(done));
    }
}
