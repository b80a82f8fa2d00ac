namespace Ostra.Stores;

public enum CharacterSortType { Acquisition = 0, Reality = 1, Level = 2, Power = 3 }

/// <summary>How the player sorts and filters couriers. An empty filter excludes nothing.</summary>
/// <param name="NameTags">All tags that can be selected.</param>
/// <param name="SeriesTags">All tags that can be selected.</param>
/// <param name="HasAwakening">Whether to show only couriers that can awaken.</param>
public sealed record CharacterListConditional(
    SortOrder OrderType, CharacterSortType SortType, IReadOnlyList<Rarity> Rarities, IReadOnlyList<PieceColor> Attributes,
    IReadOnlyList<string> NameTags, IReadOnlyList<string> SelectedNameTags, IReadOnlyList<string> SeriesTags,
    IReadOnlyList<string> SelectedSeriesTags, bool HasAwakening);

static class StoredFilters
{
    /// <summary>Parses the comma-separated names of enum members. Unknown names are dropped.</summary>
    public static T[] Members<T>(string? text) where T : struct, Enum =>
        [.. (text ?? "").Split(',').Select(ParseMember<T>).Where(value => !value.Equals(default(T))).Distinct()];

    static T ParseMember<T>(string name) where T : struct, Enum =>
        Enum.TryParse<T>(name, out var value) && Enum.IsDefined(value) ? value : default;

    /// <param name="offered">The tags that can be selected. Others are dropped: a tag that was saved in another language would match nothing.</param>
    public static string[] Texts(string? text, IEnumerable<string> offered) =>
        [.. (text ?? "").Split(',').Where(part => part is not ("" or AppConstants.UnsetText)).Intersect(offered)];
    public static string Join<T>(IEnumerable<T> values) => string.Join(',', values.Distinct());
}
