namespace Ostra;

/// <summary>A whole hideout that can be shown without its owner's data: this is what visitors download.</summary>
/// <param name="Background">Null if the document contains none. Visitors then see the default background.</param>
public sealed record HideoutLayoutDocument(IReadOnlyList<LayoutedCharacter> Characters, IReadOnlyList<LayoutedFurniture> Furnitures,
    LayoutedBackground? Background, IReadOnlyList<LayoutedAnotherCostume> AnotherCostumes)
{
    /// <summary>Creates an empty room with the default background.</summary>
    public static HideoutLayoutDocument CreateDefault() => Of(LayoutSet.CreateDefault());

    public static HideoutLayoutDocument Of(LayoutSet layout) => new(
        [.. layout.Characters.Select(element => element.Character!)], [.. layout.Furnitures.Select(element => element.Furniture!)],
        layout.Background.Background, [.. layout.AnotherCostumes.Select(element => element.AnotherCostume!)]);
}
