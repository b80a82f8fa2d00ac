/*
 * Reads the courier tables of the master data and derives from them rarity, skills, level and
 * power. An id or a pair of keys leads to a row through the indexes; the methods for growth then
 * combine such rows. Awakening runs through much of it: a base rarity and an awakening status give
 * the effective rarity, and that rarity chooses the level caps, the base level and the awakening
 * row. Power is put together here, while GrowthCoefficients supplies the rates and
 * LevelPowerCalculator does the arithmetic. The class changes none of the rows.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Ostra;

/// <summary>Looks up couriers in the master data, and knows how they grow.</summary>
public static partial class CharacterMasterAPI
{
    const int AwakenedRarity = 4;

    /// <summary>
    /// Three keys over the same list of couriers; each lookup must use the index whose key matches
    /// the kind of id it holds.
    /// </summary>
    static readonly MasterIndex<CharacterEntity, int> Characters = new(row => row.UniqId), CharactersBySkin = new(row => row.SkinId),
        CharactersByPerson = new(row => row.CharacterId);
    static readonly MasterIndex<PlayableCharacterEntity, int> Battlers = new(row => row.UniqId);
    /// <summary>
    /// The rarity in this key is the one after awakening, so callers pass the result of
    /// GetEffectiveRarity and not the courier's base rarity.
    /// </summary>
    static readonly MasterIndex<AwakeningCharacterEntity, (int UniqId, int Rarity)> Awakened = new(row => (row.UniqId, row.Rarity));
    static readonly MasterIndex<CharacterExpTableEntity, (int Table, int Level)> Levels = new(row => (row.ExpTableId, row.Level));

    /// <summary>
    /// Fetched again on each access, so a lookup works on the lists that the container holds at
    /// that moment.
    /// </summary>
    static OutGameMasterContainer Rows => DataContainers.Instance.Outgame;

    public static IReadOnlyList<CharacterEntity> GetCharacterEntities() => Rows.CharacterList.OrEmpty();
    public static IReadOnlyList<PlayableCharacterEntity> GetCharacterBattleEntities() => Rows.PlayableCharacterList.OrEmpty();
    public static IReadOnlyList<AwakeningCharacterEntity> GetAwakeningCharacterEntities() => Rows.AwakeningCharacterList.OrEmpty();
    public static IReadOnlyList<CharacterLevelEntity> GetCharacterRarityEntities() => Rows.CharacterLevelList.OrEmpty();
    public static IReadOnlyList<CharacterExpTableEntity> GetCharacterExpTableEntities() => Rows.CharacterExpTableList.OrEmpty();

    public static CharacterEntity? GetCharacterEntity(int uniqId) => Characters.Find(Rows.CharacterList, uniqId);
    public static PlayableCharacterEntity? GetCharacterBattleEntity(int uniqId) => Battlers.Find(Rows.PlayableCharacterList, uniqId);
    public static AwakeningCharacterEntity? GetAwakeningCharacterEntity(int uniqId, int rarity) =>
        Awakened.Find(Rows.AwakeningCharacterList, (uniqId, rarity));
    public static CharacterLevelEntity? GetCharacterRarityEntity(int rarity) => Rows.CharacterLevelList?.Find(row => row.Rarity == rarity);
    public static CharacterExpTableEntity? GetCharacterExpTableEntity(int expTableId, int level) =>
        Levels.Find(Rows.CharacterExpTableList, (expTableId, level));

    /// <summary>Returns the couriers that are available now in this version of the game.</summary>
    public static IEnumerable<CharacterEntity> GetAvailableCharacterEntities() => GetCharacterEntities().Where(row => row.IsOpen());

    /// <summary>
    /// The courier must have a battle row: an unknown id ends in a NullReferenceException.
    /// </summary>
    public static PieceColor GetPieceColor(int uniqId) => (PieceColor)GetCharacterBattleEntity(uniqId)!.PieceColor;
    /// <summary>Name of the series that a costume belongs to.</summary>
    public static string GetSkinCategory(int skinId) => CharactersBySkin.Find(Rows.CharacterList, skinId)?.SkinCategory ?? "";
    /// <summary>Whether the courier belongs to the series of this costume.</summary>
    public static bool IsOfSeries(CharacterEntity? character, int skinId) => character is not null && character.SkinCategory == GetSkinCategory(skinId);
    /// <summary>Returns the courier's name, or both names of a pair.</summary>
    public static string GetNames(int characterUniqId)
    {
        if (GetCharacterEntity(characterUniqId) is not { } character) return "";
        return IsPairCharacter(character) ? $"{character.CharacterCategory} & {character.CharacterCategory1}" : character.CharacterCategory;
    }

    /// <summary>Name of a courier, whatever it wears.</summary>
    public static string GetCharacterCategory(int characterId) => CharactersByPerson.Find(Rows.CharacterList, characterId)?.CharacterCategory ?? "";
    /// <summary>
    /// A second character id above 0 marks a pair; GetNames then joins both names with an
    /// ampersand.
    /// </summary>
    public static bool IsPairCharacter(CharacterEntity character) => character.CharacterId1 > 0;

    // Rarity and awakening

    public static int GetAwakenedRarity(int baseRarity, int awakeningStatus) => awakeningStatus switch
    {
        >= 1 when baseRarity <= 2 =>
            throw new ArgumentException($"baseRarity: {baseRarity} 星3未満なので覚醒対象ではありません (below three stars nobody awakens)"),
        0 => baseRarity,
        1 => AwakenedRarity,
        _ => throw new ArgumentException($"未対応な覚醒ステータスが指定されました。awakeningStatus = {awakeningStatus} (unknown step of awakening)"),
    };

    /// <summary>
    /// Three stars stay 3 at status 0 and become 4 at status 1. One or two stars are returned as
    /// they are at status 0, but throw an ArgumentException at status 1.
    /// </summary>
    public static int GetEffectiveRarity(PlayableCharacterEntity character, int awakeningStatus) =>
        GetAwakenedRarity(character.Rarity, awakeningStatus);

    /// <summary>Whether the awakening to this status is open for the courier.</summary>
    public static bool CanAwaken(CharacterEntity character, PlayableCharacterEntity battle, int awakeningStatus)
    {
        // AvailableAwakeningStatus is the highest status open to the courier: where it is 1,
        // asking for 2 gives false. Couriers below three stars leave here, because
        // GetEffectiveRarity throws for a battle row of such a rarity.
        if (character.Rarity <= 2 || character.AvailableAwakeningStatus == 0 || character.AvailableAwakeningStatus < awakeningStatus)
            return false;
        // The permission in the courier's row isn't enough: an awakening row must exist for the
        // new rarity, and its period must hold.
        return GetAwakeningCharacterEntity(character.UniqId, GetEffectiveRarity(battle, awakeningStatus)) is { } row
            && TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate);
    }

    /// <summary>
    /// At status 0 the name comes from the courier's row and the rest from the battle row; a null
    /// courier then gives an empty name. At a higher status everything, the name included, comes
    /// from the awakening row, and the courier argument isn't read.
    /// </summary>
    public static AwakeningSkillSet GetSkillSet(CharacterEntity? character, PlayableCharacterEntity battle, int awakeningStatus)
    {
        if (awakeningStatus == 0)
            return new(character?.SkillName ?? "", battle.MainSkillId, battle.SubSkillId, battle.MainSkillSecondId, battle.SubSkillSecondId,
                battle.SkillGaugeMaxPieceCount, battle.SkillLevelEffectType);
        // A missing row throws instead of falling back to the skills from before the awakening.
        var row = GetAwakeningCharacterEntity(battle.UniqId, GetEffectiveRarity(battle, awakeningStatus))
            ?? throw new ArgumentNullException(nameof(battle),
                $"characterUniqId: {battle.UniqId}, awakeningStatus: {awakeningStatus} に紐づく覚醒キャラクタマスタが見つかりません (no row of this awakening)");
        return new(row.SkillName, row.MainSkillId, row.SubSkillId, row.MainSkillSecondId, row.SubSkillSecondId,
            row.SkillGaugeMaxPieceCount, row.SkillLevelEffectType);
    }

    // Levels

    public static int GetLevelOfExp(CharacterLevelEntity? rarity, int exp)
    {
        if (rarity is null) return 0;
        // NeedExp is a total counted from the start, not a step from the level before. If levels
        // 1, 2 and 3 need 0, 100 and 250, then 120 experience gives level 2. Taking the maximum
        // makes the order of the rows irrelevant.
        var reached = GetCharacterExpTableEntities().Where(row => row.ExpTableId == rarity.ExpTableId && row.NeedExp <= exp)
            .MaxBy(row => row.Level);
        if (reached is null) Log.Info($"targetExpTableEntity is null. ExpTableId : {rarity.ExpTableId} / currentExp : {exp}");
        return reached?.Level ?? 0;
    }

    /// <summary>
    /// A result of 0 can mean that the level needs no experience or that the table has no such
    /// level; the second case is logged.
    /// </summary>
    public static int GetNeedExp(CharacterLevelEntity rarity, int level)
    {
        if (GetCharacterExpTableEntity(rarity.ExpTableId, level) is { } row) return row.NeedExp;
        Log.Info($"targetExpTableEntity is null. ExpTableId : {rarity.ExpTableId} / level : {level}");
        return 0;
    }

    /// <summary>
    /// Returns the total experience that each level requires, from <paramref name="fromLevel"/> to one level above that of <paramref name="exp"/>.
    /// </summary>
    public static List<int> GetNeedExpList(CharacterLevelEntity? rarity, int fromLevel, int exp)
    {
        // One level more than reached, so that the list ends with the next goal. At experience for
        // level 2 and with fromLevel 1, it covers levels 1 to 3. At the table's last level there
        // is no further row, and the list ends with that level.
        var top = GetLevelOfExp(rarity, exp) + 1;
        var table = rarity?.ExpTableId ?? 0;
        // The rows keep the order of the master table, as nothing sorts them by level here.
        var levels = GetCharacterExpTableEntities().Where(row => row.ExpTableId == table && row.Level >= fromLevel && row.Level <= top);
        return [.. levels.Select(row => row.NeedExp)];
    }

    /// <summary>
    /// A rarity without a row gives a cap of 1, not 0.
    /// </summary>
    public static int GetLevelLimit(int rarity, int limitBreakCount) =>
        GetCharacterRarityEntity(rarity) is { } row ? GetLevelLimit(row, limitBreakCount) : 1;

    /// <summary>
    /// From the fourth limit break on, the cap stays at LevelLimit4, so further ones don't raise
    /// it.
    /// </summary>
    public static int GetLevelLimit(CharacterLevelEntity row, int limitBreakCount) => limitBreakCount switch
    {
        0 => row.LevelLimitDefault,
        1 => row.LevelLimit1,
        2 => row.LevelLimit2,
        3 => row.LevelLimit3,
        _ => row.LevelLimit4,
    };

    // Power

    public static StatusParameterConfigEntity? GetCoefficientEntity(string keyword) => GrowthCoefficients.Find(keyword);
    /// <summary>
    /// Gives 1 at the base level itself; above and below it, two separate coefficients apply.
    /// </summary>
    public static float GetLevelCoefficient(int level, int baseLevel) => GrowthCoefficients.OfLevel("chara", level, baseLevel);
    public static int GetLimitBreakBonus(int rarity, int limitBreakCount) =>
        GrowthCoefficients.LimitBreakBonus("chara", rarity, limitBreakCount);

    /// <summary>
    /// Works in three steps: choose the initial power and colour shares for the effective rarity,
    /// scale the power to the level, then split it over the colours and add the limit break bonus.
    /// Returns null for an unknown colour, but throws if a needed awakening row is missing.
    /// </summary>
    public static PowerDto? GetPower(PlayableCharacterEntity character, int level, int limitBreakCount, int awakeningStatus)
    {
        var rarity = GetEffectiveRarity(character, awakeningStatus);
        // The level at which the initial power holds unchanged. At 90 as base, level 88 multiplies
        // it by the coefficient twice. A rarity outside 1 to 4 gives 0, for which PowerAtLevel
        // logs an error and returns no power.
        var baseLevel = rarity switch { 1 => 50, 2 => 60, 3 => 70, 4 => 90, _ => 0 };
        var initialPower = character.InitialPower;
        var shares = PowerShares(character.BluePowerRatio, character.GreenPowerRatio, character.PurplePowerRatio, character.RedPowerRatio,
            character.YellowPowerRatio);
        // This tests the effective rarity, not the status: a courier with four stars from the
        // start also needs a row in the awakening table, even at status 0.
        if (rarity >= AwakenedRarity)
        {
            var awakened = GetAwakeningCharacterEntity(character.UniqId, rarity)
                ?? throw new ArgumentException("該当するAwakeningCharacterマスタが見つかりませんでした. "
                    + $"uniqId = {character.UniqId}, rarity = {rarity} (no row of this awakening)");
            // Initial power and shares must be replaced together, since both describe the awakened
            // courier.
            initialPower = awakened.InitialPower;
            shares = PowerShares(awakened.BluePowerRatio, awakened.GreenPowerRatio, awakened.PurplePowerRatio, awakened.RedPowerRatio,
                awakened.YellowPowerRatio);
        }
        var power = LevelPowerCalculator.PowerAtLevel(baseLevel, level, initialPower, GetLevelCoefficient(level, baseLevel));
        // The courier's own colour matters for the split, because it receives what rounding down
        // leaves over. With 1001 power, half blue and half red, each gets 500, and a blue
        // courier's blue becomes 501.
        if (Enum.IsDefined((PieceColor)character.PieceColor))
            return LevelPowerCalculator.SplitByColour(power, GetLimitBreakBonus(rarity, limitBreakCount), (PieceColor)character.PieceColor, shares);
        Log.Error($"登録されていないPieceColorが指定されました。Chara UniqId: {character.UniqId}, PieceColor : {character.PieceColor} (unknown colour)");
        return null;
    }

    /// <summary>
    /// Each of the five colours gets an entry, even at 0 percent, so the split power has a value
    /// for all of them.
    /// </summary>
    internal static Dictionary<PieceColor, float> PowerShares(double blue, double green, double purple, double red, double yellow) => new()
    {
        [PieceColor.Blue] = (float)blue,
        [PieceColor.Green] = (float)green,
        [PieceColor.Purple] = (float)purple,
        [PieceColor.Red] = (float)red,
        [PieceColor.Yellow] = (float)yellow,
    };

    public static PowerDto? GetDefaultMaxPower(PlayableCharacterEntity character) => GetDefaultMaxPowerOfStatus(character, 0);

    /// <summary>
    /// Uses the level cap before any limit break at the effective rarity. That rarity must have a
    /// row in the level table.
    /// </summary>
    public static PowerDto? GetDefaultMaxPowerOfStatus(PlayableCharacterEntity character, int awakeningStatus) =>
        GetPower(character, GetCharacterRarityEntity(GetEffectiveRarity(character, awakeningStatus))!.LevelLimitDefault, 0, awakeningStatus);

    // Asset names: "ch_012_034" or, for a pair, "ch_012_005_034", with decorations such as "_face2".

    public static (int CharacterId, int PairCharacterId, int SkinId) ParseCharacterAssetName(string name) =>
        AssetNameDecoration().Replace(name, "").Split('_') switch
        {
            [_, var character, var pair, var skin] => (ParseIntOrMinusOne(character), ParseIntOrMinusOne(pair), ParseIntOrMinusOne(skin)),
            [_, var character, var skin] => (ParseIntOrMinusOne(character), 0, ParseIntOrMinusOne(skin)),
            _ => (-1, -1, -1),
        };

    /// <summary>
    /// Leading zeros are accepted, so "012" gives 12.
    /// </summary>
    public static int ParseIntOrMinusOne(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : -1;

    /// <summary>
    /// Matches an underscore only if a lower-case letter follows, so "_face2" is cut out and "_012"
    /// stays. "ch_012_034_face2" thus becomes "ch_012_034" and is read as character 12, no pair,
    /// skin 34.
    /// </summary>
    [GeneratedRegex("_[a-z]+[0-9]*")]
    private static partial Regex AssetNameDecoration();
}
