namespace Ostra;

/// <summary>The slot of the bike that a part fits.</summary>
public enum SkillDeckPartsType { None = 0, Handle = 1, Tire = 2, Engine = 3, Meter = 4, GasTank = 5, Muffler = 6 }

public enum SkillDeckPartsRarity { None = 0, Star1 = 1, Star2 = 2, Star3 = 3, Star4 = 4, Star5 = 5 }
public enum SkillDeckPartsOrderType { Ascending = 0, Descending = 1 }
public enum SkillDeckPartsSortType { Newest = 0, Rarity = 1, Level = 2, Power = 3 }

/// <summary>How the player last sorted and filtered the list of parts. An empty filter lets everything through.</summary>
public sealed record SkillDeckPartsConditional(SkillDeckPartsOrderType OrderType, SkillDeckPartsSortType SortType,
    IReadOnlySet<SkillDeckPartsRarity> RarityFilterOn, IReadOnlySet<SkillDeckPartsType> PartsTypeFilterOn, bool FavoriteFilterOn)
{
    public bool IsOrder(SkillDeckPartsOrderType order) => OrderType == order;
}
