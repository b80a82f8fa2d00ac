namespace Ostra;

/// <summary>
/// This part draws items. A detail row says how many come from its normal group, and how many from its guaranteed one.
/// For each item, first a type is drawn by the group's weights, then an item of this type by the items' own weights.
/// </summary>
public static partial class GachaAPI
{
    static readonly MasterIndex<NormalTableEntity, int> NormalGroups = new(row => row.NormalGroupId);
    static readonly MasterIndex<FixTableEntity, int> FixGroups = new(row => row.FixGroupId);
    static readonly MasterIndex<PatternEntity, int> Patterns = new(row => row.PtnId), PatternsByType = new(row => row.PtnTypeId);

    public static PatternEntity? FindPattern(int patternId) => Patterns.Find(Rows.PatternList, patternId);
    public static IReadOnlyList<PatternEntity> GetPatternsOfType(int patternTypeId) => PatternsByType.All(Rows.PatternList, patternTypeId);
    public static IReadOnlyList<FixTableEntity> GetFixGroupEntities(int fixGroupId) => FixGroups.All(Rows.FixTableList, fixGroupId);

    public static List<WeightedId> NormalTypes(int groupId) =>
        TypesWithPatterns(NormalGroups.All(Rows.NormalTableList, groupId).Select(row => new WeightedId(row.PtnTypeId, row.Weight)));
    public static List<WeightedId> FixTypes(int groupId) =>
        TypesWithPatterns(GetFixGroupEntities(groupId).Select(row => new WeightedId(row.PtnTypeId, row.Weight)));

    /// <summary>Leaves out types without items, both in the draw and in the list of chances.</summary>
    static List<WeightedId> TypesWithPatterns(IEnumerable<WeightedId> types) =>
        [.. types.Where(type => GetPatternsOfType(type.Id).Count > 0)];

    public static IEnumerable<int> DrawNormalPatternTypes(int normalGroupId, int count) => DrawTypes(NormalTypes(normalGroupId), count);
    public static IEnumerable<int> DrawFixPatternTypes(int fixGroupId, int count) => DrawTypes(FixTypes(fixGroupId), count);
    static IEnumerable<int> DrawTypes(List<WeightedId> types, int count) =>
        WeightedPick.PickMany(types, count).Select(type => type?.Id ?? 0);

    public static PatternEntity? PickPattern(int patternTypeId) =>
        WeightedPick.PickOne(GetPatternsOfType(patternTypeId), row => row.Weight);

    /// <summary>Draws the normal items first, then the guaranteed ones. Returns an empty list if one of them is missing in the master data.</summary>
    public static List<PatternEntity> DrawPatterns(int normalCount, int normalGroupId, int fixCount, int fixGroupId) =>
        EmptyIfInvalid([.. DrawNormalPatternTypes(normalGroupId, normalCount).Concat(DrawFixPatternTypes(fixGroupId, fixCount)).Select(PickPattern)]);

    /// <summary>
    /// Draws the normal items, and adds the courier that the player has chosen for the stamp card as
    /// the guaranteed one. Returns an empty list if none is chosen or one is missing in the master data.
    /// </summary>
    public static List<PatternEntity> DrawPatternsWithSelectFix(int normalCount, int normalGroupId, int gachaId,
        string gachaType, int step) =>
        EmptyIfInvalid([.. DrawNormalPatternTypes(normalGroupId, normalCount).Select(PickPattern), FindSelectFixPattern(gachaId, gachaType, step)]);

    public static PatternEntity? FindSelectFixPattern(int gachaId, string gachaType, int step)
    {
        if (StampedDetail(gachaId, gachaType, step) is not { } detail || ChosenPattern(detail) is not { } pattern) return null;
        Analytics.GachaStampSelectChara(pattern.ItemId, detail.GachaStampId);
        return pattern;
    }

    /// <summary>Whether the player has chosen a courier for the stamp card.</summary>
    public static bool HasChosen(int gachaId, string gachaType, int step) =>
        StampedDetail(gachaId, gachaType, step) is { } detail && ChosenPattern(detail) is not null;

    /// <summary>Returns the detail row whose draws fill the gacha's stamp card.</summary>
    public static IGachaDetailEntity? StampedDetail(int gachaId, string gachaType, int step)
    {
        if (!IsStepup(gachaType)) return GetDetailsOfGacha(gachaId).Find(row => row.GachaStampId > 0);
        return GetStepupDetailsOfGacha(gachaId).Find(row => row.GachaStampId > 0 && row.GachaStepupCount == step);
    }

    static PatternEntity? ChosenPattern(IGachaDetailEntity detail)
    {
        if (GachaStampSelectFixAPI.Find(detail.GachaStampId, detail.GachaDetailId) is not { } choice) return null;
        var fix = GachaStampSelectFixMasterAPI.FindSelectFix(detail.GachaStampId, choice.SelectCharacterId);
        return fix is null ? null : FindPattern(fix.PtnId);
    }

    static List<PatternEntity> EmptyIfInvalid(List<PatternEntity?> drawn) => IsValidDraw(drawn) ? [.. drawn.OfType<PatternEntity>()] : [];

    /// <summary>Whether everything that was drawn is a courier or card that exists.</summary>
    public static bool IsValidDraw(IEnumerable<PatternEntity?> drawn) => drawn.All(Exists);

    static bool Exists(PatternEntity? pattern)
    {
        if (pattern is null) return false;
        var id = pattern.ItemId;
        return (ItemType)pattern.ItemType switch
        {
            ItemType.Character =>
                CharacterMasterAPI.GetCharacterEntity(id) is not null && CharacterMasterAPI.GetCharacterBattleEntity(id) is not null,
            ItemType.SupportCard => SupportCardMasterAPI.GetSupportCardEntity(id) is not null,
            _ => false,
        };
    }
}
