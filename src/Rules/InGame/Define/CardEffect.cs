/*
 * Wraps the row of a support card's effect and builds its description in the player's language.
 * Describe runs once, when the object is created: the type decides which values are used and how
 * they are turned into words, and the text for that type supplies the sentence. A copy made using
 * "with" and another Record keeps the old Description, while Kind and EffectId follow the new row.
 */
using System.Globalization;
using static Ostra.NumberText;

namespace Ostra.InGame.Define.Parameter;

/// <summary>
/// TypeId is cast to these numbers and is also part of the description's text key, so they must
/// match the data.
/// </summary>
public enum CardEffectType
{
    None = 0,
    ScoreUp = 1,
    ScoreUpSelectedCharacter = 2,
    ScoreUpSelectedSeries = 3,
    ScoreUpSelectedColor = 4,
    SkillGaugeUp = 5,
    ScoreUpObstacle = 6,
    MatchScoreUp = 7,
    ComboScoreUp = 8,
    MoveBonusScoreUp = 9,
    EventPointUp = 10,
    GuardEnemyScoreDownSkill = 11,
    GuardEnemySkillGaugeSkill = 12,
}

/// <summary>What a support card gives the courier that carries it. <see cref="Record"/> holds the values, as texts.</summary>
public sealed record CardEffect(ICardEffectEntity Record)
{
    /// <summary>
    /// The position is the colour number: "2" gives "green". Numbers outside 0 to 5 throw.
    /// </summary>
    static readonly string[] ColorKeys = ["none", "blue", "green", "purple", "red", "yellow"];

    public CardEffectType Kind => (CardEffectType)Record.TypeId;
    public int EffectId => Record.CardEffectId;
    public string Description { get; } = Describe(Record);

    static string Describe(ICardEffectEntity row)
    {
        // The order in each array is that of the placeholders {0}, {1} and {2}. None and unknown
        // types give null, and so an empty description.
        string[]? values = (CardEffectType)row.TypeId switch
        {
            CardEffectType.ScoreUp => [Color(row.Value1), row.Value2],
            CardEffectType.ScoreUpSelectedCharacter =>
                [CharacterMasterAPI.GetCharacterEntity(Int(row.Value1))?.SkinName ?? "", Color(row.Value2), row.Value3],
            CardEffectType.ScoreUpSelectedSeries => [CharacterMasterAPI.GetSkinCategory(Int(row.Value1)), Color(row.Value2), row.Value3],
            CardEffectType.ScoreUpSelectedColor => [Color(row.Value1), Color(row.Value2), row.Value3],
            CardEffectType.SkillGaugeUp or CardEffectType.EventPointUp or CardEffectType.GuardEnemyScoreDownSkill
                or CardEffectType.GuardEnemySkillGaugeSkill or CardEffectType.MoveBonusScoreUp => [row.Value1],
            CardEffectType.ScoreUpObstacle => [InGameTextConstants.Get($"piece_name_{row.Value1}", ""), row.Value2],
            CardEffectType.MatchScoreUp or CardEffectType.ComboScoreUp => [row.Value1, row.Value2],
            _ => null,
        };
        return values is null ? ""
            : string.Format(CultureInfo.InvariantCulture, InGameTextConstants.Get($"card_effect_description_{row.TypeId}", ""), values).AsSentence();
    }

    static string Color(string value) => LocalizedText.Get("card-parameter-color-type-" + ColorKeys[Int(value)]);
}
