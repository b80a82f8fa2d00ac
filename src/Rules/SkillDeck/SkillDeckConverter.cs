/*
 * Translates parts, decks, skills and list filters between stored rows, master data and game
 * objects, without saving anything itself. On the way in, FromRow and NewPart join a part with its
 * master rows and use CalcColorPowers to work out its colour powers, which aren't stored. On the
 * way out, ToRow and ToDeckRow keep ids and numbers, from which the rest can be derived again. The
 * class also packs type and rarity into a parts id and looks up the localized names.
 */
using System.Globalization;
using static Ostra.SkillDeckPartsType;

namespace Ostra;

/// <summary>Converts motorcycle parts between stored rows, master data and the objects that the game works with.</summary>
public static class SkillDeckConverter
{
    /// <summary>
    /// Leaves the two lowest decimal digits of a parts id to the type, so type numbers must stay
    /// below 100. MakePartsId and SplitPartsId have to use the same factor.
    /// </summary>
    const int RarityFactor = 100;

    /// <summary>The order of the slots.</summary>
    public static IReadOnlyList<SkillDeckPartsType> AllPartsTypes { get; } = [Handle, Tire, SkillDeckPartsType.Engine, Meter,
        GasTank, Muffler];

    // From rows

    public static SkillDeck NewDeck(int deckId, Dictionary<SkillDeckPartsType, SkillDeckPart?> parts) => new(deckId, parts);

    /// <summary>
    /// Pairs the part with the id of the slot's row, not with the id of the part. The part is
    /// marked as equipped without a check that the slot refers to it.
    /// </summary>
    public static (int Id, SkillDeckPart Part) EquippedSlotEntry(IPlayerSkillDeckRecordView slot, IPlayerSkillDeckPartRecordView part,
        ISkillDeckPartsRarityEntity rarity,
        ISkillDeckPartsExtTableEntity level, ISkillDeckPartsPowerEntity power, IReadOnlyList<SkillDeckSkill> skills) =>
        (slot.Id, FromRow(part, rarity, level, power, skills, isEquipped: true));

    /// <summary>
    /// The caller must pass the master rows that belong to this part: the level row for part.Level,
    /// and the power row for its PartsPowerId. Nothing is compared here, so a wrong level row would
    /// give the part the prices of another level.
    /// </summary>
    public static SkillDeckPart FromRow(IPlayerSkillDeckPartRecordView part, ISkillDeckPartsRarityEntity rarity,
        ISkillDeckPartsExtTableEntity level, ISkillDeckPartsPowerEntity power, IReadOnlyList<SkillDeckSkill> skills, bool isEquipped)
    {
        var type = (SkillDeckPartsType)part.PartsType;
        return new(PrimaryIndex: part.Id, Name: PartsTypeName(type), PartsType: type, Rarity: (SkillDeckPartsRarity)rarity.Rarity,
            Level: part.Level, LevelLimit: rarity.LevelLimit, PartsPowerId: part.PartsPowerId, Skills: skills,
            ColorPowers: CalcColorPowers(part.Level, rarity, power), NeedOstraCoin: level.NeedOstraCoin,
            NeedPartsExpUp: level.NeedPartsExpUp, Bolts: new(ItemType.Bolt, rarity.Bolts), IsNew: part.IsNew, IsFavorite: part.IsFavorite,
            IsBroken: part.IsLogicalDeleted, IsEquipped: isEquipped, CreatedAt: part.CreatedAt);
    }

    /// <summary>Creates a part that was just obtained and has no id yet.</summary>
    public static SkillDeckPart NewPart(ISkillDeckPartsEntity part, ISkillDeckPartsRarityEntity rarity, ISkillDeckPartsExtTableEntity level,
        ISkillDeckPartsPowerEntity power, IReadOnlyList<SkillDeckSkill> skills, long time)
    {
        var type = (SkillDeckPartsType)part.PartsType;
        // Index 0 is also what ToDeckRow writes for an empty slot, so the part needs a real id
        // before it can be saved in a deck. The level comes from the level row, which therefore
        // decides both the starting level and the price of the next one.
        return new(PrimaryIndex: 0, Name: PartsTypeName(type), PartsType: type, Rarity: (SkillDeckPartsRarity)part.Rarity,
            Level: level.Level, LevelLimit: rarity.LevelLimit, PartsPowerId: power.PartsPowerId, Skills: skills,
            ColorPowers: CalcColorPowers(level.Level, rarity, power), NeedOstraCoin: level.NeedOstraCoin,
            NeedPartsExpUp: level.NeedPartsExpUp, Bolts: new(ItemType.Bolt, rarity.Bolts), IsNew: true, IsFavorite: false, IsBroken: false,
            IsEquipped: false, CreatedAt: TimeUtility.FormatDate(time));
    }

    /// <summary>
    /// Text, conditions and target come from the skill, while the numbers come from the effect.
    /// Rows of parts keep only the effect id, because the effect leads back to its skill through
    /// SkillId.
    /// </summary>
    public static SkillDeckSkill ToSkill(ISkillDeckSkillEntity skill, ISkillDeckSkillEffectEntity effect) => new(
        skill.SkillId, effect.SkillEffectId, skill.Description, skill.SkillType, (SkillWhenType)skill.WhenType,
        (SkillTargetType)skill.TargetType,
        (SkillWhyType)skill.WhyType, skill.OptionValue, effect.EffectValue, effect.Power, (SkillAppealType)skill.Appeal);

    /// <summary>
    /// The two filters are stored as comma-separated text, which Values turns into sets.
    /// RarityFilterText and PartsTypeFilterText write that text.
    /// </summary>
    public static SkillDeckPartsConditional ToConditional(IPlayerSkillDeckPartsConditionalRecordView row) => new(
        (SkillDeckPartsOrderType)row.OrderType, (SkillDeckPartsSortType)row.SortType,
        Values<SkillDeckPartsRarity>(row.RarityFilterOn), Values<SkillDeckPartsType>(row.PartsTypeFilterOn), row.FavoriteFilterOn);

    /// <summary>Creates an entry of the history. The rarity is 0 if the part is no longer in the master data.</summary>
    public static SkillDeckPartsGachaResult ToGachaResult(IPlayerSkillDeckPartsGachaHistoryRecordView row) => new(
        row.PartsGachaId, row.PartsGachaDetailId, row.ItemType, row.ItemId, row.ItemVal, row.OptionalId,
        SkillDeckPartMasterAPI.GetParts(row.ItemId)?.Rarity ?? 0, row.CreatedTime, null, false, null);

    // To rows

    public static List<PlayerSkillDeckRecord> ToDeckRows(SkillDeck deck) =>
        [.. deck.Parts.Select(slot => ToDeckRow(deck.SkillDeckId, slot.Key, slot.Value))];

    /// <summary>
    /// An empty slot still gets a row, with PartSlot 0, so that saving the deck overwrites the part
    /// that was there before.
    /// </summary>
    public static PlayerSkillDeckRecord ToDeckRow(int deckId, SkillDeckPartsType type, SkillDeckPart? part) =>
        new() { SkillDeckId = deckId, PartsType = (int)type, PartSlot = part?.PrimaryIndex ?? 0 };

    /// <summary>
    /// DivisionId isn't filled in here; SkillDeckPartAPI.BuildRecord sets it from the type. Name,
    /// colour powers and prices are left out because FromRow derives them.
    /// </summary>
    public static PlayerSkillDeckPartRecord ToRow(SkillDeckPart part)
    {
        // A row has four skill slots. Places beyond the part's skills get 0, which the loader
        // skips: a part with two skills fills slots 1 and 2 and leaves 0 in 3 and 4.
        int Slot(int place) => place < part.Skills.Count ? part.Skills[place].SkillEffectId : 0;
        return new()
        {
            Id = part.PrimaryIndex, PartsType = (int)part.PartsType, Rarity = (int)part.Rarity, Level = part.Level,
            PartsPowerId = part.PartsPowerId, SkillSlot1 = Slot(0), SkillSlot2 = Slot(1), SkillSlot3 = Slot(2), SkillSlot4 = Slot(3),
            IsNew = part.IsNew, IsFavorite = part.IsFavorite, IsLogicalDeleted = part.IsBroken, CreatedAt = part.CreatedAt,
        };
    }

    /// <summary>Parses the properties of a part that is given as a reward: type, rarity, level, power id and up to four skills.</summary>
    public static PlayerSkillDeckPartRecord? ParseRow(string? text)
    {
        // The first four values are required, so null and shorter texts give null.
        if (text?.Split(',') is not { Length: >= 4 } pieces) return null;
        // At least eight places, so skills that the text leaves out stay 0: "3,2,1,50" is an
        // engine of two stars at level 1 with power id 50 and no skills.
        var numbers = new int[Math.Max(8, pieces.Length)];
        // One piece that isn't a whole number, even an empty one after a trailing comma, rejects
        // the whole text. Pieces after the eighth must be numbers too, but aren't used.
        for (var i = 0; i < pieces.Length; i++)
            if (!int.TryParse(pieces[i], NumberStyles.Integer, CultureInfo.InvariantCulture, out numbers[i])) return null;
        // None is a defined member with the value 0, so IsDefined alone would let it through. The
        // same holds for the rarity below.
        if (numbers[0] == 0 || !Enum.IsDefined((SkillDeckPartsType)numbers[0])) return null;
        if (numbers[1] == 0 || !Enum.IsDefined((SkillDeckPartsRarity)numbers[1])) return null;
        // Level, power id and skills are taken over without a look at the master data. The id,
        // date and flags are left at their defaults, and AddParts gives the row its own.
        return new()
        {
            PartsType = numbers[0], Rarity = numbers[1], Level = numbers[2], PartsPowerId = numbers[3],
            SkillSlot1 = numbers[4], SkillSlot2 = numbers[5], SkillSlot3 = numbers[6], SkillSlot4 = numbers[7],
        };
    }

    /// <summary>The line of the log that tells where a part came from.</summary>
    public static string AcquireLogLine(IPlayerSkillDeckPartRecordView part, RewardRouteKey route) => string.Join(',', ItemType.Parts,
        part.Id, route.Type, route.IdText, MakePartsId((SkillDeckPartsType)part.PartsType, (SkillDeckPartsRarity)part.Rarity),
        part.PartsPowerId, part.SkillSlot1, part.SkillSlot2, part.SkillSlot3, part.SkillSlot4);

    // Power

    /// <summary>At the highest level, a part has its full power. Each level below multiplies it by the coefficient once more.</summary>
    public static int PowerAtLevel(int level, int levelLimit, int initialPower, float coefficient) =>
        level >= levelLimit ? initialPower : (int)Math.Round(Math.Pow(coefficient, levelLimit - level) * initialPower, MidpointRounding.ToEven);

    /// <summary>Divides the power between the five colours. What is left by rounding goes to blue.</summary>
    public static Dictionary<PieceColor, int> CalcColorPowers(int level, ISkillDeckPartsRarityEntity rarity,
        ISkillDeckPartsPowerEntity power)
    {
        // With a level limit of 5, a coefficient of 0.5 and an initial power of 1000, level 3 is
        // two levels short and gets 0.5 * 0.5 * 1000 = 250.
        var total = PowerAtLevel(level, rarity.LevelLimit, power.InitialPower, power.BaseLevelCoefficient);
        float blue = power.BluePowerRatio, green = power.GreenPowerRatio, purple = power.PurplePowerRatio,
            red = power.RedPowerRatio, yellow = power.YellowPowerRatio;
        var sum = blue + green + purple + red + yellow;
        // Ratios are relative weights and needn't add up to 1 or 100. If they add up to 0, each
        // share is 0, which avoids a division by zero, and the whole total ends up in blue below.
        int Share(float ratio) => sum == 0 ? 0 : (int)MathF.Floor(ratio * total / sum);
        var shares = new Dictionary<PieceColor, int>
        {
            [PieceColor.Blue] = Share(blue), [PieceColor.Green] = Share(green), [PieceColor.Purple] = Share(purple),
            [PieceColor.Red] = Share(red), [PieceColor.Yellow] = Share(yellow),
        };
        // Makes the shares add up to the total again, which matters because SkillDeckPart.Power
        // sums them. A total of 100 with equal ratios for blue, green and purple gives 33 each,
        // and blue then gets the missing 1 and becomes 34.
        shares[PieceColor.Blue] += total - shares.Values.Sum();
        return shares;
    }

    /// <summary>Returns the bonus on the event points for clearing a stage, as a fraction.</summary>
    public static float EventClearRewardRate(IEnumerable<SkillDeckSkill> skills)
    {
        // Only skills that take effect on clearing, target the clear reward and have the event as
        // their condition count.
        var bonuses = skills
            .Where(skill => skill.IsWhenAndTarget(SkillWhenType.OnClear, SkillTargetType.ClearReward) && skill.IsWhy(SkillWhyType.Event));
        // Effect values are percentages that are added, not multiplied: 5 and 10 give 0.15. A
        // negative sum counts as 0, so it can't reduce the points.
        return Math.Max(0, bonuses.Sum(skill => skill.EffectValue * 0.01f));
    }

    // Ids and texts

    /// <summary>Type and rarity in one number: 303 is an engine of three stars.</summary>
    public static int MakePartsId(SkillDeckPartsType type, SkillDeckPartsRarity rarity) => (int)type + (int)rarity * RarityFactor;

    /// <summary>
    /// The reverse of MakePartsId: 204 gives two stars and the type 4, a meter. The casts don't
    /// check that the results are defined members.
    /// </summary>
    public static (SkillDeckPartsRarity Rarity, SkillDeckPartsType Type) SplitPartsId(int partsId) =>
        ((SkillDeckPartsRarity)(partsId / RarityFactor), (SkillDeckPartsType)(partsId % RarityFactor));

    public static string PartsTypeName(SkillDeckPartsType type) => Text(type, "");
    public static string PartsTypeDescription(SkillDeckPartsType type) => Text(type, "-description");
    public static string PartsIdName(int partsId) => PartsTypeName(SplitPartsId(partsId).Type);
    public static string PartsIdDescription(int partsId) => PartsTypeDescription(SplitPartsId(partsId).Type);

    public static string RarityFilterText(IEnumerable<SkillDeckPartsRarity> rarities) => Numbers(rarities);
    public static string PartsTypeFilterText(IEnumerable<SkillDeckPartsType> types) => Numbers(types);

    /// <summary>
    /// The ending is appended to the key of the type, so names and descriptions share one list of
    /// keys. None and undefined types give an empty text without a lookup; a new type needs its own
    /// case here.
    /// </summary>
    static string Text(SkillDeckPartsType type, string ending)
    {
        var key = type switch
        {
            Handle => "skill-deck-parts-type-handle",
            Tire => "skill-deck-parts-type-tire",
            SkillDeckPartsType.Engine => "skill-deck-parts-type-engine",
            Meter => "skill-deck-parts-type-meter",
            GasTank => "skill-deck-parts-type-gas-tank",
            Muffler => "skill-deck-parts-type-muffler",
            _ => "",
        };
        return key == "" ? "" : LocalizedText.Get(key + ending);
    }

    /// <summary>
    /// The member with the value 0 is left out, as it stands for no choice. An empty selection
    /// becomes an empty text.
    /// </summary>
    static string Numbers<T>(IEnumerable<T> values) where T : struct, Enum =>
        string.Join(',', values.Where(value => !EqualityComparer<T>.Default.Equals(value, default)).Select(EnumText.Number));

    /// <summary>
    /// Pieces that aren't defined members are skipped rather than failing, and repeated ones count
    /// once.
    /// </summary>
    static HashSet<T> Values<T>(string text) where T : struct, Enum
    {
        var values = new HashSet<T>();
        foreach (var piece in text.Split(','))
            if (EnumText.TryParseDefined<T>(piece, out var value)) values.Add(value);
        // An empty filter lets everything through, so a stored 0 must not turn it into a filter
        // that has an entry.
        values.Remove(default);
        return values;
    }
}
