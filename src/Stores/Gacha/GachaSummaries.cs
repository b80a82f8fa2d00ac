using System.Globalization;
using Ostra.InGame;

namespace Ostra.Stores;

/// <summary>Describes couriers and keepsakes for the lists of a gacha.</summary>
static class GachaSummaries
{
    /// <summary>The couriers and keepsakes that the gacha advertises.</summary>
    public static List<CharacterSummaryDto> Pickups(GachaBaseEntity gacha) =>
        AnnounceQuery.GetAnnounceGachaData(gacha.AnnounceId).ConvertAll(row => Describe((ItemType)row.ItemType, row.ItemId));

    /// <summary>The latest draws, from whichever gacha.</summary>
    public static List<GachaHistoryDto> History() =>
        GachaHistoryAPI.GetLatest(CommonConstants.GetInt("gacha_history_show_max_count")).ConvertAll(DescribeDraw);

    static GachaHistoryDto DescribeDraw(PlayerGachaHistoryRecord row)
    {
        var type = (ItemType)row.ItemType;
        var gacha = GachaAPI.FindGacha(row.GachaId, onlyOpen: false)?.Name ?? "";
        return new(RewardLookup.BuildDisplayRecord(type, row.ItemId), RewardLookup.GetName(type, row.ItemId), gacha,
            TimeUtility.FormatDateTime(row.CreatedTime, withZone: true));
    }

    public static CharacterSummaryDto Describe(ItemType type, int id) => type switch
    {
        ItemType.Character => OfCharacter(id),
        ItemType.SupportCard => OfCard(id),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "only couriers and keepsakes are recruited"),
    };

    static CharacterSummaryDto OfCharacter(int id)
    {
        var character = CharacterMasterAPI.GetCharacterEntity(id);
        var battler = CharacterMasterAPI.GetCharacterBattleEntity(id);
        if (battler is null) return new(ItemType.Character, id, default, character?.SkinName ?? "", character?.Rarity ?? 0, null, "", "");
        var skills = CharacterMasterAPI.GetSkillSet(character, battler, 0);
        var first = Skill(skills, skills.MainSkillId, skills.SubSkillId);
        var text = first;
        if (skills.MainSkillSecondId != 0)
        {
            var number = InGameTextConstants.Get("skill_count_num_label", "");
            text = string.Join('\n', Numbered(number, 1), first, Numbered(number, 2),
                Skill(skills, skills.MainSkillSecondId, skills.SubSkillSecondId));
        }
        return new(ItemType.Character, id, (PieceColor)battler.PieceColor, character?.SkinName ?? "", battler.Rarity,
            CharacterMasterAPI.GetDefaultMaxPower(battler), skills.SkillName, text);
    }

    static string Numbered(string format, int number) => string.Format(CultureInfo.CurrentCulture, format, number);

    static string Skill(AwakeningSkillSet set, int mainSkillId, int subSkillId)
    {
        var main = SkillMasterAPI.GetMainSkill(mainSkillId, set.SkillName, set.SkillGaugeMaxPieceCount)?.WideDescription;
        return string.Join('\n',
            new[] { main, SkillMasterAPI.GetSubSkill(subSkillId)?.WideDescription }.Where(line => !string.IsNullOrEmpty(line)));
    }

    static CharacterSummaryDto OfCard(int id)
    {
        if (SupportCardMasterAPI.GetSupportCardEntity(id) is not { } card) return new(ItemType.SupportCard, id, default, "", 0, null, "", "");
        var effect = SupportCardMasterAPI.GetCardEffect(card.CardEffectId)?.Description ?? "";
        return new(ItemType.SupportCard, id, RewardLookup.GetPieceColour(ItemType.SupportCard, id), card.CardName, card.Rarity,
            SupportCardMasterAPI.GetDefaultMaxPower(card), "", effect);
    }
}
