namespace Ostra;

/// <summary>
/// This part calculates the chances that players see. It uses the same weights as the draw itself, for the draws that the gacha's page offers.
/// </summary>
public static partial class GachaAPI
{
    public static List<GachaRateRowDto> GetNormalRates(int gachaId) =>
        GetDetailsOfGacha(gachaId) is [var detail, ..] ? ComputeRates(NormalTypes(detail.NormalGroupId)) : [];

    public static List<GachaRateRowDto> GetStepupNormalRates(int gachaId, int step)
    {
        var detail = GetStepupDetailsOfGacha(gachaId).Find(row => row.GachaStepupCount == step);
        return detail is null ? [] : ComputeRates(NormalTypes(detail.NormalGroupId));
    }

    /// <summary>
    /// Returns the chances in the gacha's guaranteed draw. If there are several, it prefers
    /// one that isn't paid with an immediate ticket (a reward of the stamp card).
    /// </summary>
    public static List<GachaRateRowDto> GetFixRates(int gachaId, GachaType type, int step)
    {
        var guaranteed = GetAllDetails(gachaId, type, step).Where(row => row.FixGroupId > 0);
        var detail = guaranteed.OrderBy(row => IsImmediateTicket(row.CostItemType)).FirstOrDefault();
        return detail is null ? [] : ComputeRates(FixTypes(detail.FixGroupId));
    }

    /// <summary>Returns the courier that the player has chosen for the stamp card, with a chance of 100 %. Empty if none is chosen.</summary>
    public static List<GachaRateRowDto> GetSelectFixRates(int gachaId, GachaType type, int step)
    {
        var detail = GetAllDetails(gachaId, type, step).FirstOrDefault(row => row.GachaStampId > 0);
        if (detail is null || ChosenPattern(detail) is not { } pattern) return [];
        return [MakeRateEntry(pattern, 100) with { IsOfStampCard = true }];
    }

    /// <summary>Returns the details of a gacha or, if it is a step-up gacha, those of one step. Includes those paid with immediate tickets.</summary>
    static IEnumerable<IGachaDetailEntity> GetAllDetails(int gachaId, GachaType type, int step)
    {
        if (type != GachaType.StepUp) return DetailsByGacha.All(Rows.GachaDetailList, gachaId);
        return StepsByGacha.All(Rows.GachaStepupDetailList, gachaId).Where(row => row.GachaStepupCount == step);
    }

    /// <summary>In percent, the rarest first.</summary>
    public static List<GachaRateRowDto> ComputeRates(IReadOnlyCollection<WeightedId> types) =>
        [.. WeightedRates.Of(types, GetPatternsOfType, row => row.Weight)
            .Select(rate => MakeRateEntry(rate.Row, rate.Percent)).OrderByDescending(rate => rate.Rarity)];

    public static GachaRateRowDto MakeRateEntry(IPatternEntity pattern, float percent)
    {
        var type = (ItemType)pattern.ItemType;
        switch (type)
        {
            case ItemType.Character:
                var character = CharacterMasterAPI.GetCharacterEntity(pattern.ItemId);
                return new(type, pattern.ItemId, pattern.ItemVal, percent, character?.SkinName ?? "", character?.Rarity ?? 0,
                    CharacterMasterAPI.GetCharacterBattleEntity(pattern.ItemId), character, null);
            case ItemType.SupportCard:
                var card = SupportCardMasterAPI.GetSupportCardEntity(pattern.ItemId);
                return new(type, pattern.ItemId, pattern.ItemVal, percent, card?.CardName ?? "", card?.Rarity ?? 0, null, null, card);
            default:
                return new(type, pattern.ItemId, pattern.ItemVal, percent, ItemWords.Find(type, 0)?.Name ?? "", 0, null, null, null);
        }
    }
}
