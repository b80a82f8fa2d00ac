using Ostra.InGame;

namespace Ostra;

/// <summary>The kinds of conditions that a team must meet to enter a stage.</summary>
public enum StageLimitType
{
    None = 0, LimitRarity = 1, LimitRarityRange = 2, LimitPieceColor = 3, LimitCount = 4, LimitCountRange = 5,
    LimitCharacterId = 6, LimitUniqId = 7
}

/// <summary>Some stages admit only certain teams. A pattern is a list of conditions that must all be met.</summary>
public static class StageLimitPatternAPI
{
    static readonly MasterIndex<LimitPatternEntity, int> Patterns = new(row => row.LimitPatternId);
    static readonly MasterIndex<LimitDetailEntity, int> Details = new(row => row.LimitDetailId);

    static InGameMasterContainer Rows => DataContainers.Instance.Ingame;

    public static IReadOnlyDictionary<PieceColor, string> ColorNames { get; } = new LocalizedTable<PieceColor>(new()
    {
        [PieceColor.None] = "stage-limit-pattern-api-color-type-none",
        [PieceColor.Blue] = "stage-limit-pattern-api-color-type-blue",
        [PieceColor.Green] = "stage-limit-pattern-api-color-type-green",
        [PieceColor.Purple] = "stage-limit-pattern-api-color-type-purple",
        [PieceColor.Red] = "stage-limit-pattern-api-color-type-red",
        [PieceColor.Yellow] = "stage-limit-pattern-api-color-type-yellow",
    });

    public static IReadOnlyList<LimitPatternEntity> GetPatternRows() => Rows.LimitPatternList.OrEmpty();
    public static IReadOnlyList<LimitDetailEntity> GetDetailRows() => Rows.LimitDetailList.OrEmpty();

    public static List<LimitDetailEntity> GetLimitDetails(int limitPatternId) =>
        [.. Patterns.All(Rows.LimitPatternList, limitPatternId)
            .Select(row => Details.Find(Rows.LimitDetailList, row.LimitDetailId)).OfType<LimitDetailEntity>()];

    /// <summary>Always true for a pattern id below 1, which stands for no pattern.</summary>
    public static bool IsSatisfiedByCurrentDeck(int limitPatternId) =>
        limitPatternId < 1 || GetLimitDetails(limitPatternId).TrueForAll(IsMet);

    static bool IsMet(ILimitDetailEntity limit) => (StageLimitType)limit.LimitType switch
    {
        StageLimitType.LimitRarity => DeckAPI.HasRarity(limit.Value, limit.MinCount),
        StageLimitType.LimitRarityRange => DeckAPI.HasRarityAtMost(limit.Value, limit.MinCount),
        StageLimitType.LimitPieceColor => DeckAPI.HasPieceColor((PieceColor)limit.Value, limit.MinCount),
        StageLimitType.LimitCount => DeckAPI.IsMemberCount(limit.MinCount),
        StageLimitType.LimitCountRange => DeckAPI.IsMemberCountAtMost(limit.MinCount),
        StageLimitType.LimitCharacterId => DeckAPI.HasCharacter(limit.Value, limit.MinCount),
        StageLimitType.LimitUniqId => DeckAPI.HasCard(limit.Value, limit.MinCount),
        _ => true,
    };

    /// <summary>Whether the courier has the property that the condition is about. Always true for conditions on the size of the team.</summary>
    public static bool IsMetBy(this ILimitDetailEntity limit, int uniqId)
    {
        if (CharacterMasterAPI.GetCharacterEntity(uniqId) is not { } courier) return false;
        return (StageLimitType)limit.LimitType switch
        {
            StageLimitType.LimitRarity => CharacterAPI.GetRarity(courier) == limit.Value,
            StageLimitType.LimitRarityRange => CharacterAPI.GetRarity(courier) <= limit.Value,
            StageLimitType.LimitPieceColor => CharacterMasterAPI.GetCharacterBattleEntity(uniqId)?.PieceColor == limit.Value,
            StageLimitType.LimitCharacterId => courier.CharacterId == limit.Value || courier.CharacterId1 == limit.Value,
            StageLimitType.LimitUniqId => uniqId == limit.Value,
            _ => true,
        };
    }

    /// <param name="showAll">If false, describes only the conditions that the current team doesn't meet. The others leave an empty line.</param>
    public static string BuildDescription(int limitPatternId, bool showAll)
    {
        if (limitPatternId < 1) return "";
        return string.Join('\n', GetLimitDetails(limitPatternId).Select(limit => showAll || !IsMet(limit) ? Describe(limit) : ""));
    }

    static string Describe(ILimitDetailEntity limit)
    {
        var (key, value) = (StageLimitType)limit.LimitType switch
        {
            StageLimitType.LimitRarity => ("rarity", $"{limit.Value}"),
            StageLimitType.LimitRarityRange => ("rarity_range", $"{limit.Value}"),
            StageLimitType.LimitPieceColor => ("piece_color", ColorNames.GetValueOrDefault((PieceColor)limit.Value, "")),
            StageLimitType.LimitCount => ("count", ""),
            StageLimitType.LimitCountRange => ("count_range", ""),
            StageLimitType.LimitCharacterId => ("character_id", CharacterMasterAPI.GetCharacterCategory(limit.Value)),
            StageLimitType.LimitUniqId =>
                ("uniq_id", CharacterMasterAPI.GetCharacterEntity(limit.Value)?.SkinName ?? $"UniqId:{limit.Value}"),
            _ => ("", ""),
        };
        if (key == "") return "";
        if (key.StartsWith("count", StringComparison.Ordinal)) value = $"{limit.MinCount}";
        else if (limit.MinCount > 0) key += "_min_count";
        return "・" + CommonTexts.Format("stage_limit_" + key, value, limit.MinCount);
    }
}
