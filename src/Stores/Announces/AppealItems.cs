using System.Globalization;
using Ostra.InGame;
using Ostra.InGame.Define.Parameter;

namespace Ostra.Stores;

/// <summary>Describes the couriers and keepsakes that a news item presents.</summary>
static class AppealItems
{
    const int AwakenedRarity = 4;

    public static List<(CharacterSummaryDto, bool)> OfGacha(int announceId) =>
    [
        .. AnnounceQuery.GetAnnounceGachaData(announceId).Select(row => (ItemType)row.ItemType switch
        {
            ItemType.Character when Character(row.ItemId, null) is { } character => (character, row.IsAppeal),
            ItemType.SupportCard => (SupportCard(row.ItemId), row.IsAppeal),
            _ => (new CharacterSummaryDto(default, 0, default, "", 0, null, "", ""), false),
        }),
    ];

    /// <summary>Only couriers awaken.</summary>
    public static List<(CharacterSummaryDto, bool)> OfAwakening(int announceId) =>
    [
        .. from row in AnnounceQuery.GetAnnounceAwakeningData(announceId)
           where row.ItemType == (int)ItemType.Character
           let character = Character(row.ItemId, row.Rarity)
           where character is not null
           select (character, row.IsAppeal),
    ];

    /// <param name="rarity">Null for the rarity of a new courier.</param>
    public static CharacterSummaryDto? Character(int uniqId, int? rarity)
    {
        if (CharacterMasterAPI.GetCharacterBattleEntity(uniqId) is not { } battle) return null;
        var character = CharacterMasterAPI.GetCharacterEntity(uniqId);
        var stage = rarity == AwakenedRarity ? 1 : 0;
        var skills = CharacterMasterAPI.GetSkillSet(character, battle, stage);
        var main = SkillMasterAPI.GetMainSkill(skills.MainSkillId, skills.SkillName, skills.SkillGaugeMaxPieceCount);
        var text = Describe(main, skills.SubSkillId);
        if (skills.MainSkillSecondId > 0)
        {
            var second = SkillMasterAPI.GetMainSkill(skills.MainSkillSecondId, skills.SkillName, skills.SkillGaugeMaxPieceCount);
            text = $"{Count(1)}\n{text}\n{Count(2)}\n{Describe(second, skills.SubSkillSecondId)}";
        }
        return new(ItemType.Character, uniqId, (PieceColor)battle.PieceColor, character?.SkinName ?? "",
            rarity ?? CharacterMasterAPI.GetEffectiveRarity(battle, stage),
            CharacterMasterAPI.GetDefaultMaxPowerOfStatus(battle, stage), main?.Name ?? "", text);
    }

    static string Describe(MainSkill? main, int subSkillId) =>
        $"{main?.WideDescription}\n{SkillMasterAPI.GetSubSkill(subSkillId)?.WideDescription}";
    static string Count(int number) =>
        string.Format(CultureInfo.CurrentCulture, InGameTextConstants.Get("skill_count_num_label", "{0}"), number);

    static CharacterSummaryDto SupportCard(int uniqId)
    {
        if (SupportCardMasterAPI.GetSupportCardEntity(uniqId) is not { } card)
            return new(ItemType.SupportCard, uniqId, default, LocalizedText.Get("literal-unknown-card"), 0, null, "",
                LocalizedText.Get("literal-no-skill-description"));
        var effect = SupportCardMasterAPI.GetCardEffect(card.CardEffectId)?.Description ?? "";
        return new(ItemType.SupportCard, uniqId, (PieceColor)card.PieceColor, card.CardName, card.Rarity,
            SupportCardMasterAPI.GetDefaultMaxPower(card), "", effect);
    }
}
