/*
 * Turns a played, skipped or cleared stage and its team into progress on missions. Each stage
 * counter switches on the stage's type, looks up where the stage belongs in the master data and
 * passes a mission name with its values to PlayerMissionAPI through Add. Playing, first clear,
 * clear, team and score are separate entry points that don't call each other, so a caller makes
 * one call for each thing that happened. Nothing is remembered here about stages already counted,
 * so a repeated call counts again.
 */
using static Ostra.MissionKeys;

namespace Ostra;

/// <summary>A played stage, with what missions need to know about it.</summary>
public readonly record struct PlayedStage(StageKey Stage, bool IsBoss)
{
    /// <summary>The number of the marathon's map; 0 for other stages.</summary>
    public int EventMap
    {
        // Looked up again at each read, so the methods below read it once into a local. A marathon
        // stage that has no detail row gives 0, like the other types.
        get
        {
            if (Stage.Type != StageType.Marathon) return 0;
            var area = MarathonMasterAPI.GetMarathonDetailEntityOfStage(Stage.EventId, Stage.StageId);
            return area is null ? 0 : MarathonMasterAPI.GetAreaNumber(area.MarathonDetailId);
        }
    }
}

/// <summary>Advances the missions that count stages, whether the stage was played or skipped.</summary>
public static class StageMissions
{
    public static void CountPlay(PlayedStage stage, int amount = 1)
    {
        // Level is used only for marathon bosses and raids; normal and training stages are told
        // apart by their id.
        var ((type, id, _, level), map, isBoss) = (stage.Stage, stage.EventMap, stage.IsBoss);
        switch (type)
        {
            case StageType.Normal:
                var (area, mapId, country) = PlaceOf(id);
                Add(PlayStage, new(area, mapId, id), amount);
                Add(PlayStageCountry, country, amount);
                break;
            case StageType.Training:
                Add(PlayTrainingStage, new(TrainingTypeOf(id), id), amount);
                break;
            case StageType.Marathon:
                Add(PlayMarathonStage, new(map, id), amount);
                if (isBoss) Add(PlayMarathonBossStage, new(map, level), amount);
                break;
            // A raid stage is counted by its level alone; neither its id nor whether it is a boss
            // matters here.
            case StageType.Raid: Add(PlayRaidStage, level, amount); break;
        }
    }

    /// <summary>Counts the characters that take part, whatever the outcome.</summary>
    public static void CountPlayedCharacters(IReadOnlyList<CharacterEntity> team) => AddForCharacters(PlayStageCharacterCount, team, 1);

    /// <summary>
    /// Takes no amount, because a stage can be cleared for the first time only once. Country and
    /// boss missions aren't touched here.
    /// </summary>
    public static void CountFirstClear(PlayedStage stage)
    {
        var ((type, id, _, _), map) = (stage.Stage, stage.EventMap);
        switch (type)
        {
            case StageType.Normal:
                var (area, mapId, _) = PlaceOf(id);
                Add(FirstClearStage, new(area, mapId, id));
                break;
            case StageType.Training: Add(FirstClearTrainingStage, new(TrainingTypeOf(id), id)); break;
            case StageType.Marathon: Add(FirstClearMarathonStage, new(map, id)); break;
            case StageType.Raid: Add(FirstClearRaidStage, stage.Stage.Level); break;
        }
    }

    /// <summary>
    /// The rank goes into the subject for normal, training and raid stages, so their missions can
    /// ask for a certain rank. Marathon clears are counted without it.
    /// </summary>
    public static void CountClear(PlayedStage stage, InGame.ScoreRank rank, IReadOnlyList<CharacterEntity> team, int amount = 1)
    {
        var ((type, id, _, level), map, isBoss) = (stage.Stage, stage.EventMap, stage.IsBoss);
        switch (type)
        {
            case StageType.Normal:
                var (area, mapId, country) = PlaceOf(id);
                Add(ClearStage, new(area, mapId, id, (int)rank), amount);
                Add(ClearStageCountry, country, amount);
                break;
            case StageType.Training:
                Add(ClearTrainingStage, new(TrainingTypeOf(id), id, (int)rank), amount);
                break;
            case StageType.Marathon:
                Add(ClearMarathonStage, new(map, id), amount);
                // The missions after this line are for bosses only; an ordinary marathon stage
                // stops at the plain clear count.
                if (!isBoss) break;
                Add(ClearMarathonBossStage, new(map, level), amount);
                foreach (var character in team) Add(ClearMarathonBossStageCharacter, character.UniqId, amount);
                // A colour of 0 still matches this pattern, since only null means that there is no
                // single colour.
                if (OnlyColorOf(team) is { } color) Add(ClearMarathonBossStageColor, color, amount);
                break;
            case StageType.Raid:
                Add(ClearRaidStage, new(level, (int)rank), amount);
                if (!isBoss) break;
                Add(ClearRaidBossStage, level, amount);
                foreach (var character in team) Add(ClearRaidBossStageCharacter, new(level, character.UniqId), amount);
                if (OnlyColorOf(team) is { } raidColor) Add(ClearRaidBossStageColor, new(level, raidColor), amount);
                break;
            // An idle stage that isn't a boss matches no case and moves nothing.
            case StageType.Idle when isBoss:
                Add(IdleClearBossStage, level, amount);
                break;
        }
    }

    /// <summary>Advances missions for clearing a stage with a certain team: they depend on its highest rarity, its size or its members.</summary>
    public static void CountTeam(int stageId, IReadOnlyList<CharacterEntity> team, int amount = 1)
    {
        // An empty team has no highest rarity, and Max over no values would throw. The size is
        // still counted below, as 0.
        if (team.Count > 0) Add(ClearStageDeckRarity, new(team.Max(CharacterAPI.GetRarity), stageId), amount);
        Add(ClearStageDeckCharacterCount, new(team.Count, stageId), amount);
        CountClearedCharacters(team, amount);
    }

    public static void CountClearedCharacters(IReadOnlyList<CharacterEntity> team, int amount = 1)
    {
        AddForCharacters(ClearStageCharacter, team, amount);
        // Looks are counted by UniqId here, not by character: two looks of one character are two
        // ids, while the call above counts that character once.
        foreach (var id in team.Where(character => character.CharacterId > 0).Select(character => character.UniqId).Distinct())
            Add(ClearStageUniqCharacter, id, amount);
    }

    /// <summary>
    /// A long above 2,147,483,647 would lose its upper bits in the cast, so the score is cut to
    /// that value first.
    /// </summary>
    public static void CountScore(long score) => Add(ClearStageScore, amount: (int)Math.Min(score, int.MaxValue));

    // A pair is one member of the team, but counts for both of its characters. The second isn't counted again if it is also a member itself.
    static void AddForCharacters(string key, IReadOnlyList<CharacterEntity> team, int amount)
    {
        // For members with (CharacterId, CharacterId1) of (1, 2), (2, 0) and (3, 4), ids is {1, 2,
        // 3} and partners is just 4, because 2 is a member itself. Ids of 0 or less mean no
        // character and are dropped.
        var ids = team.Select(character => character.CharacterId).Where(id => id > 0).ToHashSet();
        foreach (var id in ids) Add(key, id, amount);
        var partners = team.Select(character => character.CharacterId1).Where(id => id > 0 && !ids.Contains(id)).Distinct();
        // Uses the method for second characters, which moves only the keys that are theirs and
        // ignores names it doesn't know.
        foreach (var id in partners) PlayerMissionAPI.AddCharacterProgress(key, id, amount: amount);
    }

    /// <summary>Returns the team's colour, or null if it has several.</summary>
    static int? OnlyColorOf(IReadOnlyList<CharacterEntity> team)
    {
        // A character without battle data has colour 0, which is a value of its own: colours 3 and
        // 0 make two, so the result is null. An empty team gives null too.
        var colors = team.Select(character => CharacterMasterAPI.GetCharacterBattleEntity(character.UniqId)?.PieceColor ?? 0).Distinct();
        return colors.ToList() is [var color] ? color : null;
    }

    /// <summary>
    /// A stage missing from the map data has area and map 0, but its country is still worked out
    /// from its id.
    /// </summary>
    static (int Area, int Map, int Country) PlaceOf(int stageId) =>
        MapMasterAPI.GetStage(stageId) is { } node ? (node.AreaId, node.MapId, node.CountryId) : (0, 0, (int)MapMasterAPI.CountryOfId(stageId));

    /// <summary>
    /// A missing stage or a type name that doesn't parse gives 0, as TryParse returns false for
    /// null instead of throwing.
    /// </summary>
    static int TrainingTypeOf(int stageId) =>
        Enum.TryParse(TrainingStageMasterAPI.GetAnyTrainingStage(stageId)?.TrainingStageType, out TrainingStageKind type) ? (int)type : 0;

    static void Add(string key, MissionSubject subject = default, int amount = 1) =>
        PlayerMissionAPI.AddProgressByKey(key, subject, amount);
}
