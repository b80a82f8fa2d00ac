using Ostra.Stores;

namespace Ostra.OutGame.UI;

/// <summary>Narrows a list of couriers or keepsakes down and sorts it as the player wants.</summary>
public static class InventoryOrder
{
    public static List<CharacterInventoryItemDto> Apply(this CharacterListConditional wanted, IEnumerable<CharacterInventoryItemDto> items)
    {
        return Sort(items.Where(IsWanted), wanted.OrderType, wanted.SortType);

        bool IsWanted(CharacterInventoryItemDto item)
        {
            if (item.Thumbnail.Growth is not { } growth) return false;
            if (!wanted.Rarities.Accepts((Rarity)growth.Rarity) || !wanted.Attributes.Accepts(growth.PieceColor)) return false;
            return wanted.AcceptsTags(item.Tags) && (!wanted.HasAwakening || item.CanAwakenFurther);
        }
    }

    /// <summary>Whether a courier passes the filters for names and series. For a pair, one of the two names is enough.</summary>
    public static bool AcceptsTags(this CharacterListConditional wanted, CategoryTags? tags)
    {
        var hasWantedName = wanted.SelectedNameTags.Accepts(tags?.Category1) || wanted.SelectedNameTags.Accepts(tags?.Category2);
        return hasWantedName && wanted.SelectedSeriesTags.Accepts(tags?.Category3);
    }

    public static List<CharacterInventoryItemDto> Apply(this SupportCardSortConditional wanted, IEnumerable<CharacterInventoryItemDto> items)
    {
        return Sort(items.Where(IsWanted), wanted.Order, (CharacterSortType)wanted.SortKey);

        bool IsWanted(CharacterInventoryItemDto item) => item.Thumbnail.Growth is { } growth
            && wanted.RarityFilter.Accepts((SupportCardRarity)growth.Rarity) && wanted.TagFilter.Accepts(item.Tags?.CardCategory);
    }

    /// <summary>How many kinds of filters are on.</summary>
    public static int CountFilters(this CharacterListConditional wanted) =>
        Count(wanted.Rarities.Count, wanted.Attributes.Count, wanted.SelectedNameTags.Count, wanted.SelectedSeriesTags.Count, wanted.HasAwakening ? 1 : 0);

    /// <inheritdoc cref="CountFilters(CharacterListConditional)"/>
    public static int CountFilters(this SupportCardSortConditional wanted) => Count(wanted.RarityFilter.Count, wanted.TagFilter.Count);

    /// <inheritdoc cref="CountFilters(CharacterListConditional)"/>
    public static int CountFilters(this FurnitureListCondition wanted) => Count(wanted.SizeFilters.Count, wanted.SelectedSeriesTags.Count);

    /// <inheritdoc cref="CountFilters(CharacterListConditional)"/>
    public static int CountFilters(this SkillDeckPartsConditional wanted) =>
        Count(wanted.RarityFilterOn.Count, wanted.PartsTypeFilterOn.Count, wanted.FavoriteFilterOn ? 1 : 0);

    /// <summary>
    /// Sets the filters so that only couriers who meet a stage's conditions are shown. The player can
    /// still look at the others. If there are two conditions of the same kind, the later one counts.
    /// </summary>
    public static CharacterListConditional For(this CharacterListConditional wanted, IEnumerable<LimitDetailEntity> limits) =>
        limits.Aggregate(wanted, WithLimit);

    static CharacterListConditional WithLimit(CharacterListConditional wanted, LimitDetailEntity limit)
    {
        var value = limit.Value;
        return (StageLimitType)limit.LimitType switch
        {
            StageLimitType.LimitRarity => wanted with { Rarities = [(Rarity)value] },
            StageLimitType.LimitRarityRange =>
                wanted with { Rarities = [.. Enumerable.Range(1, Math.Max(0, value)).Select(stars => (Rarity)stars)] },
            StageLimitType.LimitPieceColor => wanted with { Attributes = [(PieceColor)value] },
            StageLimitType.LimitCharacterId when CharacterMasterAPI.GetCharacterEntities().FirstOrDefault(row => row.CharacterId == value)
                is { } character => wanted with { SelectedNameTags = [character.CharacterCategory] },
            _ => wanted,
        };
    }

    static int Count(params ReadOnlySpan<int> chosen)
    {
        var count = 0;
        foreach (var number in chosen) count += number > 0 ? 1 : 0;
        return count;
    }

    static List<CharacterInventoryItemDto> Sort(IEnumerable<CharacterInventoryItemDto> items, SortOrder order, CharacterSortType key) =>
        [.. order.Sort(items, key switch
        {
            CharacterSortType.Acquisition => item => item.AcquiredAt.Ticks,
            CharacterSortType.Level => item => item.Thumbnail.Growth!.Level,
            CharacterSortType.Power => item => item.Power?.TotalPower ?? 0,
            _ => item => item.Thumbnail.Growth!.Rarity,
        })];
}
