namespace Ostra.Stores;

public enum CharacterSortType { Acquisition = 0, Reality = 1, Level = 2, Power = 3 }

/// <summary>How the player sorts and filters couriers. An empty filter lets everybody through.</summary>
/// <param name="NameTags">All that can be chosen from.</param>
/// <param name="SeriesTags">All that can be chosen from.</param>
/// <param name="HasAwakening">Only those who can awaken.</param>
public sealed record CharacterListConditional(
    SortOrder OrderType, CharacterSortType SortType, IReadOnlyList<Rarity> Rarities, IReadOnlyList<PieceColor> Attributes,
    IReadOnlyList<string> NameTags, IReadOnlyList<string> SelectedNameTags, IReadOnlyList<string> SeriesTags,
    IReadOnlyList<string> SelectedSeriesTags, bool HasAwakening);

static class StoredFilters
{
    /// <summary>Names of members, joined by commas. What is none any more is dropped.</summary>
    public static T[] Members<T>(string? text) where T : struct, Enum =>
        [.. (text ?? "").Split(',').Select(name => Enum.TryParse<T>(name, out var value) && Enum.IsDefined(value) ? value : default)
            .Where(value => !value.Equals(default(T))).Distinct()];

    /// <param name="offered">What can be chosen from. Words of another language, which the player had then, would let nobody
    /// through.</param>
    public static string[] Texts(string? text, IEnumerable<string> offered) =>
        [.. (text ?? "").Split(',').Where(part => part is not ("" or AppConstants.UnsetText)).Intersect(offered)];
    public static string Join<T>(IEnumerable<T> values) => string.Join(',', values.Distinct());
}
