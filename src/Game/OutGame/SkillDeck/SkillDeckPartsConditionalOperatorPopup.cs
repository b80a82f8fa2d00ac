namespace Ostra.OutGame.SkillDeck;

/// <summary>Sorts and filters of the list of bike parts.</summary>
public sealed class SkillDeckPartsConditionalOperatorPopup : ConditionalOperatorPopup<SkillDeckPartsConditional>
{
    FilterTogglesView _rarities = null!, _partsTypes = null!, _favorite = null!;

    protected override void Fill(SkillDeckPartsConditional wanted)
    {
        SortKey = (int)wanted.SortType;
        _rarities.SetChosen(wanted.RarityFilterOn.Select(rarity => (int)rarity));
        _partsTypes.SetChosen(wanted.PartsTypeFilterOn.Select(type => (int)type));
        _favorite.SetChosen(wanted.FavoriteFilterOn ? [1] : []);
    }

    protected override SkillDeckPartsConditional Read(SkillDeckPartsConditional before) => before with
    {
        SortType = (SkillDeckPartsSortType)SortKey,
        FavoriteFilterOn = _favorite.Chosen.Any(),
        RarityFilterOn = _rarities.Chosen.Select(stars => (SkillDeckPartsRarity)stars).ToHashSet(),
        PartsTypeFilterOn = _partsTypes.Chosen.Select(type => (SkillDeckPartsType)type).ToHashSet(),
    };

    protected override SkillDeckPartsConditional Cleared(SkillDeckPartsConditional wanted) => wanted with
    {
        SortType = SkillDeckPartsSortType.Newest,
        FavoriteFilterOn = false,
        RarityFilterOn = new HashSet<SkillDeckPartsRarity>(),
        PartsTypeFilterOn = new HashSet<SkillDeckPartsType>(),
    };
}
