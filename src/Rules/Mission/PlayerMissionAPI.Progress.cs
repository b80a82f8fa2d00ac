using System.Globalization;
using Shared.Utility;
using static Ostra.MissionKeys;

namespace Ostra;

/// <summary>
/// This part: advancing missions when something happens in the game. A mission's key
/// consists of a name and a subject. An event advances all missions whose key it matches.
/// </summary>
public static partial class PlayerMissionAPI
{
    const int MaxTurns = 30, MaxRarity = 3, MaxTeamSize = 6;
    static readonly MissionSubject Any;

    public static string BuildMissionKey(string name, MissionSubject subject = default) => $"{name}.{subject}";

    // Counting

    public static void AddProgressByKey(string name, MissionSubject subject = default, int amount = 1) =>
        Add(name, SubjectsOf(name, subject), amount);

    public static void AddProgress(string name, MissionSubject subject, int amount) => Add(name, [subject], amount);

    static void Add(string name, IEnumerable<MissionSubject> subjects, int amount)
    {
        var keys = subjects.Select(subject => BuildMissionKey(name, subject)).ToHashSet();
        Advance(mission => keys.Contains(mission.MissionKey), mission => mission.Progress + Math.Min(amount, mission.ProgressMax - mission.Progress),
            onlyOpenCampaigns: true);
    }

    /// <summary>Returns all subjects that missions of this name can have and that match what was done.</summary>
    static IEnumerable<MissionSubject> SubjectsOf(string name, MissionSubject done) => name switch
    {
        RemovePiece or RemoveObstaclePiece or RemoveSpecialPiece or PartsGet or IdleClearBossStage => [Any, done.First],
        PlayRaidStage or FirstClearRaidStage or ClearRaidBossStage or ClearMarathonBossStageColor or ClearMarathonBossStageCharacter =>
            done.First >= 1 ? [Any, done.First] : [Any],
        ClearStageCharacter or ClearStageUniqCharacter => done.First >= 1 ? [done.First] : [],
        SupportCard or SupportCardUniq or PlayMarathonStage or ClearMarathonStage or FirstClearMarathonStage or PlayMarathonBossStage or ClearMarathonBossStage
            or ClearRaidStage or ClearRaidBossStageCharacter or ClearRaidBossStageColor => [Any, done.First, new(0, done.Second), new(done.First, done.Second)],
        Character or CharacterUniq =>
        [
            Any, done.First, new(0, done.Second), new(done.First, done.Second),
            new(0, 0, done.Third), new(done.First, 0, done.Third), new(0, done.Second, done.Third),
            new(done.First, done.Second, done.Third),
        ],
        PlayStage or ClearStage or FirstClearStage or PlayTrainingStage or ClearTrainingStage or FirstClearTrainingStage => SubjectsOfStage(done),
        PlayStageCountry or ClearStageCountry or DefeatEnemy or Gacha or BoxGacha or GetItem or UseItem or PartsLevel or MiniGamePlayCount
            or PlayStageCharacterCount => [done.First],
        MiniGameCreateCharaCount or TwitterPost => [new(done.First, done.Second)],
        // The next three have an upper limit ("in at most 10 turns"), so every higher limit is met as well.
        ClearStageTurn => FromTo(done.First, MaxTurns).Select(turns => new MissionSubject(turns)),
        ClearStageDeckRarity => FromTo(done.First, MaxRarity).SelectMany(rarity => WithStage(rarity, done.Second)),
        ClearStageDeckCharacterCount => FromTo(done.First, MaxTeamSize).SelectMany(count => WithStage(count, done.Second)),
        _ => [Any],
    };

    static IEnumerable<int> FromTo(int first, int last) => Enumerable.Range(first, Math.Max(0, last - first + 1));
    static IEnumerable<MissionSubject> WithStage(int value, int stage) => stage >= 1 ? [value, new(value, stage)] : [value];

    /// <summary>
    /// Returns the subjects of all missions that a play of this stage counts for: any stage, its area, its map, the stage itself, and the
    /// stage or the area with the rank that was reached. For a training stage: any stage, its type, the stage itself, and the stage with the rank.
    /// </summary>
    static IEnumerable<MissionSubject> SubjectsOfStage(MissionSubject done)
    {
        yield return Any;
        if (done.First < 1) yield break;
        yield return done.First;
        if (done.Second >= 1) yield return new(done.First, done.Second);
        if (done.Second >= 1 && done.Third >= 1) yield return done with { Fourth = 0 };
        if (done.Second >= 1 && done.Third >= 1 && done.Fourth >= 1) yield return done;
        if (done.Fourth >= 1) yield return new(done.First, Fourth: done.Fourth);
    }

    /// <summary>
    /// Counts the second character of a pair, that is, of two characters who are played as one. Leaves out
    /// missions for any character: they have already counted the pair when its first character was counted.
    /// </summary>
    public static void AddCharacterProgress(string name, MissionSubject done, int amount = 1) => Add(name, name switch
    {
        Character or CharacterUniq =>
            [new(0, done.Second), new(done.First, done.Second), new(0, done.Second, done.Third), new(done.First, done.Second, done.Third)],
        PlayStageCharacterCount => [done.First],
        ClearStageCharacter when done.First >= 1 => [done.First],
        _ => [],
    }, amount);

    // Growth: something rose from an old value to a new one

    /// <summary>What the four numbers in a mission's key mean. Their positions are counted from 1.</summary>
    /// <param name="Threshold">The position of the level that must be reached. If the number there is 0, each level gained counts.</param>
    /// <param name="Filters">The positions of numbers that must match what has grown. The number 0 matches everything.</param>
    /// <param name="Specific">
    /// The position of the character's id, or 0 if the key has none. The second character of a pair only counts for missions that ask for it.
    /// </param>
    /// <param name="CountsSteps">False if a mission with a threshold of 0 never advances.</param>
    sealed record GrowthRule(int Threshold, int[] Filters, int Specific, bool CountsSteps = true);

    static readonly Dictionary<string, GrowthRule> GrowthRules = new()
    {
        [CharacterLevel] = new(1, [2, 3, 4], 3),
        [CharacterLlimitBreak] = new(3, [1, 2], 1),
        [CharacterSkillLevel] = new(4, [1, 2, 3], 2),
        [CharacterAwakening] = new(3, [1, 2], 1),
        [SupportCardLevel] = new(1, [2, 3], 0, CountsSteps: false),
        [SupportCardLlimitBreak] = new(2, [1], 0),
    };

    public static void AddUpgradeProgress(string name, MissionSubject subject, int newValue, int oldValue) =>
        AddGrowth(name, subject, newValue, oldValue, isSpecific: false);

    public static void AddSpecificUpgradeProgress(string name, MissionSubject subject, int newValue, int oldValue) =>
        AddGrowth(name, subject, newValue, oldValue, isSpecific: true);

    static void AddGrowth(string name, MissionSubject subject, int newValue, int oldValue, bool isSpecific)
    {
        if (!GrowthRules.TryGetValue(name, out var rule)) return;
        if (isSpecific && rule.Specific == 0) return;
        int[] values = [subject.First, subject.Second, subject.Third, subject.Fourth];
        Advance(mission => mission.MissionKey.StartsWith(name + ".", StringComparison.Ordinal), mission =>
        {
            var key = ParseKeyValues(mission);
            if (isSpecific && key[rule.Specific - 1] < 1) return mission.Progress;
            if (rule.Filters.Any(place => key[place - 1] >= 1 && key[place - 1] != values[place - 1])) return mission.Progress;
            var threshold = key[rule.Threshold - 1];
            if (threshold < 1) return mission.Progress + (rule.CountsSteps ? newValue - oldValue : 0);
            var isReached = oldValue < threshold && threshold <= newValue;
            return mission.Progress + (isReached ? 1 : 0);
        });
    }

    public static int[] ParseKeyValues(IMissionProgressView mission) =>
        [.. mission.MissionKey.Split('.').Skip(1).Select(value => int.Parse(value, CultureInfo.InvariantCulture))];

    // Absolute values

    public static void SetProgressByKey(string name, int value, MissionSubject subject = default)
    {
        var neverFalls = name is MarathonStageTotalScore or MarathonStageHighScore or MaxTotalPower or MaxComboPiece or PlayerLevel or Friend
            or MissionKeys.HideoutAction or HideoutCharacterSet or FurnitureSet;
        if (neverFalls) RaiseProgressTo(name, value);
        else SetProgress(name, value, subject);
    }

    /// <summary>Raises the progress to a new best value, but never lowers it.</summary>
    public static void RaiseProgressTo(string name, int value) =>
        Advance(mission => mission.MissionKey.StartsWith(name + ".", StringComparison.Ordinal), mission => Math.Max(mission.Progress, value));

    public static void SetProgress(string name, int value, MissionSubject subject = default)
    {
        var key = BuildMissionKey(name, subject);
        Advance(mission => mission.MissionKey == key, _ => value);
    }

    public static void SetDailyProgress(string name, int value)
    {
        var key = BuildMissionKey(name);
        if (value != 0) Advance(mission => mission is PlayerMissionDailyRecord && mission.MissionKey == key, _ => value);
    }

    public static void SetLimitedProgress(int limitedMissionId, string name, int value)
    {
        var key = BuildMissionKey(name);
        if (value != 0) Advance(IsConcerned, _ => value);

        bool IsConcerned(IPlayerMissionRecord mission) =>
            mission is PlayerMissionLimitedRecord limited && limited.LimitedMissionId == limitedMissionId && mission.MissionKey == key;
    }

    // The three kinds of missions are stored separately, but advance alike: up to the goal, which is logged once.

    static void Advance(Func<IPlayerMissionRecord, bool> concerns, Func<IPlayerMissionRecord, int> progressOf,
        bool onlyOpenCampaigns = false)
    {
        var daily = Player.PlayerMissionDailyList.FindAll(CanAdvance);
        var main = Player.PlayerMissionMainList.FindAll(CanAdvance);
        var limited = Player.PlayerMissionLimitedList.FindAll(CanAdvance);
        if (onlyOpenCampaigns && limited.Count > 0)
        {
            var open = OpenCampaigns();
            limited.RemoveAll(row => !open.Contains(row.LimitedMissionId));
        }
        // Most events in a battle advance no mission: don't begin a transaction for them.
        if (daily.Count + main.Count + limited.Count == 0) return;
        Store.InTransaction(() =>
        {
            Advance(daily, progressOf, row => $"{MissionType.Daily},{row.MissionDetailId}");
            Advance(main, progressOf, row => $"{MissionType.Main},{row.MainMissionDetailId}");
            Advance(limited, progressOf, row => $"{MissionType.Limited},{row.LimitedMissionId},{row.MissionDetailId}");
        });
        if (daily.Exists(IsDone) || main.Exists(IsDone) || limited.Exists(IsDone)) EventBus.Instance.Publish(new MissionDoneMessage());

        bool CanAdvance(IPlayerMissionRecord mission) =>
            IsActive(mission) && mission.Progress < mission.ProgressMax && concerns(mission) && progressOf(mission) != mission.Progress;
    }

    static bool IsDone(IPlayerMissionRecord mission) => mission.Progress == mission.ProgressMax;

    static void Advance<T>(List<T> missions, Func<IPlayerMissionRecord, int> progressOf, Func<T, string> nameOf) where T : class, IPlayerMissionRecord
    {
        Store.ChangeList(missions, mission =>
        {
            mission.Progress = Math.Min(progressOf(mission), mission.ProgressMax);
            if (IsDone(mission)) mission.CompletedAt = NowText;
        });
        foreach (var done in missions.Where(IsDone)) ActionLog.Send(ActionLogType.ClearMission, nameOf(done));
    }
}
