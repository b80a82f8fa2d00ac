/*
 * Finds support card master data and works out levels and power from it. A card's rarity leads to
 * its growth row, which names the experience table that holds the total needed for each level.
 * Cards, growth and stories come from the out-game container, effects and their words from the
 * in-game one. Nothing here changes player data; callers pass in level, experience and limit
 * breaks.
 */
using Ostra.InGame.Define.Parameter;

namespace Ostra;

/// <summary>Looks up support cards in the master data, and knows how they grow.</summary>
public static class SupportCardMasterAPI
{
    static readonly MasterIndex<CardEntity, int> Cards = new(row => row.UniqId);
    /// <summary>
    /// Keyed by table and level together, because the same level can occur in several tables.
    /// </summary>
    static readonly MasterIndex<CardExpTableEntity, (int Table, int Level)> Levels = new(row => (row.ExpTableId, row.Level));
    static readonly MasterIndex<CardSceneSeriesEntity, int> SceneSeries = new(row => row.SceneSeriesId);
    static readonly MasterIndex<CardEffectEntity, int> Effects = new(row => row.CardEffectId);

    static OutGameMasterContainer Rows => DataContainers.Instance.Outgame;
    static InGameMasterContainer BattleRows => DataContainers.Instance.Ingame;

    public static IReadOnlyList<CardEntity> GetSupportCardEntities() => Rows.CardList.OrEmpty();
    public static IReadOnlyList<CardLevelEntity> GetSupportCardRarityEntities() => Rows.CardLevelList.OrEmpty();
    public static IReadOnlyList<CardExpTableEntity> GetSupportCardExpTableEntities() => Rows.CardExpTableList.OrEmpty();
    public static IReadOnlyList<CardSceneSeriesEntity> GetSceneSeriesEntities() => Rows.CardSceneSeriesList.OrEmpty();
    public static IReadOnlyList<CardEffectEntity> GetCardEffectEntities() => BattleRows.CardEffectList.OrEmpty();
    public static IReadOnlyList<CardEffectWordEntity> GetCardEffectTypeEntities() => BattleRows.CardEffectWordList.OrEmpty();

    public static CardEntity? GetSupportCardEntity(int uniqId) => Cards.Find(Rows.CardList, uniqId);
    /// <summary>
    /// An unknown card counts as rarity 1 here, whereas the growth lookup below uses 0 for it.
    /// </summary>
    public static int GetRarity(int uniqId) => GetSupportCardEntity(uniqId)?.Rarity ?? 1;

    public static CardLevelEntity? GetSupportCardRarityEntity(int uniqId)
    {
        var rarity = GetSupportCardEntity(uniqId)?.Rarity ?? 0;
        return Rows.CardLevelList?.Find(row => row.Rarity == rarity);
    }

    /// <summary>
    /// Goes from card to rarity, from rarity to table, then to the row of that level. Null if the
    /// table has no such level.
    /// </summary>
    public static CardExpTableEntity? GetSupportCardExpTableEntity(int uniqId, int level)
    {
        var table = GetSupportCardRarityEntity(uniqId)?.ExpTableId ?? 0;
        return Levels.Find(Rows.CardExpTableList, (table, level));
    }

    /// <summary>
    /// Picks the highest level whose NeedExp is covered. If levels 1 to 3 need 0, 100 and 250, then
    /// 180 gives level 2 and 250 gives level 3. The result is 0 for a card without a growth row, or
    /// if exp reaches no level. Limit breaks play no part, so the level limit is the caller's
    /// concern.
    /// </summary>
    public static int GetLevelOfExp(int uniqId, int exp)
    {
        if (GetSupportCardRarityEntity(uniqId) is not { } rarity) return 0;
        var reached = GetSupportCardExpTableEntities().Where(row => row.ExpTableId == rarity.ExpTableId && row.NeedExp <= exp)
            .MaxBy(row => row.Level);
        if (reached is null) Log.Info($"targetExpTableEntity is null. ExpTableId : {rarity.ExpTableId} / currentExp : {exp}");
        return reached?.Level ?? 0;
    }

    public static StatusParameterConfigEntity? GetCoefficientEntity(string keyword) => GrowthCoefficients.Find(keyword);
    public static float GetLevelCoefficient(int level, int baseLevel) => GrowthCoefficients.OfLevel("card", level, baseLevel);
    public static int GetLimitBreakBonus(int rarity, int limitBreakCount) =>
        GrowthCoefficients.LimitBreakBonus("card", rarity, limitBreakCount);

    public static PowerDto? GetPower(CardEntity card, int level, int limitBreakCount)
    {
        // Rarities 1, 2 and 3 give base levels 50, 60 and 70; any other rarity gives 0. The same
        // base level goes into the coefficient and the power, so they must change together.
        var baseLevel = card.Rarity is >= 1 and <= 3 ? card.Rarity * 10 + 40 : 0;
        var power = LevelPowerCalculator.PowerAtLevel(baseLevel, level, card.InitialPower, GetLevelCoefficient(level, baseLevel));
        // The colour is a plain number in the master data, so it is checked before the split by
        // colour relies on it. An undefined one is logged and gives null, which callers must
        // handle.
        if (Enum.IsDefined((PieceColor)card.PieceColor))
            return LevelPowerCalculator.SplitByColour(power, GetLimitBreakBonus(card.Rarity, limitBreakCount), (PieceColor)card.PieceColor,
                CharacterMasterAPI.PowerShares(card.BluePowerRatio, card.GreenPowerRatio, card.PurplePowerRatio, card.RedPowerRatio,
                    card.YellowPowerRatio));
        Log.Error($"登録されていないPieceColorが指定されました。Chara UniqId: {card.UniqId}, PieceColor : {card.PieceColor} (unknown colour)");
        return null;
    }

    /// <summary>
    /// Power at the highest level open without limit breaks. First throws if the card's rarity has
    /// no growth row, unlike the lookups that return null.
    /// </summary>
    public static PowerDto? GetDefaultMaxPower(CardEntity card) =>
        GetPower(card, GetSupportCardRarityEntities().First(row => row.Rarity == card.Rarity).LevelLimitDefault, 0);

    /// <summary>The story that the card's scene belongs to.</summary>
    public static string GetStoryName(int uniqId)
    {
        // An unknown card and a missing scene series both give an empty text, so callers can show
        // the result without a null check.
        if (GetSupportCardEntity(uniqId) is not { } card) return "";
        return SceneSeries.Find(Rows.CardSceneSeriesList, card.SceneSeriesId)?.StoryName ?? "";
    }

    public static CardEffect? GetCardEffect(int cardEffectId) =>
        Effects.Find(BattleRows.CardEffectList, cardEffectId) is { } effect ? new(effect) : null;

    /// <summary>
    /// Takes two steps: the effect gives its type, and the type's word row gives the category name.
    /// Empty if either is missing.
    /// </summary>
    public static string GetCardEffectCategoryName(int cardEffectId)
    {
        if (Effects.Find(BattleRows.CardEffectList, cardEffectId) is not { } effect) return "";
        return BattleRows.CardEffectWordList?.Find(row => row.TypeId == effect.TypeId)?.CategoryName ?? "";
    }
}
