/*
 * Builds the editor's lists from the elements in the hideout store. Each property reads the
 * player's current filter and order when it is called, so a caller has to ask again after either
 * has changed. Couriers and costumes are merged into one list, while furniture and backdrops each
 * come from one category.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>What the lists of the editor show, filtered and sorted as the player wants them.</summary>
public static class LayoutElementLists
{
    /// <summary>
    /// A category without an entry gives an empty list, so callers need no null check.
    /// </summary>
    public static IReadOnlyList<OwnedLayoutElement> Owned(HideoutResourceCategory category) =>
        HideoutServices.Store.OwnedElements.GetValueOrDefault(category) ?? [];

    public static IEnumerable<OwnedLayoutElement> Backgrounds =>
        LayoutSelectFilterStore.Instance.BackgroundOrder.Sort(Owned(HideoutResourceCategory.Background), element => element.OwnedResource.AcquisitionAt.Ticks);

    /// <summary>Each courier is followed by its costumes, unless the player's sorting separates them.</summary>
    public static IEnumerable<OwnedLayoutElement> Couriers
    {
        get
        {
            // OrderBy is stable and couriers come first in the concatenation, so a courier stays
            // ahead of its costumes: couriers 3 and 5 and a costume of 3 give 3, costume, 5.
            var all = Owned(HideoutResourceCategory.Character).Concat(Owned(HideoutResourceCategory.AnotherCostume)).OrderBy(WearerOf);
            // Without a stored condition, the list is neither filtered nor sorted further.
            if (CharacterStore.Instance.SelectCharacterConditional.CurrentValue is not { } wanted) return all;
            // The type pattern also drops elements of other resource types, which the cast in the
            // next step relies on.
            var shown = all.Where(element => element.OwnedResource is OwnedCharacterResource courier && IsWanted(courier, wanted));
            return wanted.OrderType.Sort(shown, element => KeyOf((OwnedCharacterResource)element.OwnedResource, wanted.SortType));
        }
    }

    /// <summary>
    /// All four filters must match, but for the name either the courier's own tag or that of its
    /// pair is enough.
    /// </summary>
    static bool IsWanted(OwnedCharacterResource courier, CharacterListConditional wanted)
    {
        var hasWantedName = wanted.SelectedNameTags.Accepts(courier.Tag) || wanted.SelectedNameTags.Contains(courier.PairCharacterTag);
        return hasWantedName && wanted.SelectedSeriesTags.Accepts(courier.SkinTag)
            && wanted.Rarities.Accepts(courier.Status.Rarity) && wanted.Attributes.Accepts(courier.Status.PieceColor);
    }

    public static IEnumerable<OwnedLayoutElement> Furniture
    {
        get
        {
            var wanted = LayoutSelectFilterStore.Instance.Condition;
            var shown = Owned(HideoutResourceCategory.Furniture).Where(element =>
                wanted.SelectedSeriesTags.Accepts(element.OwnedResource.Tag) && wanted.SizeFilters.Accepts(element.Furniture!.Size));
            // Sort compares numbers, so sizes are used by their enum values and dates by their
            // ticks.
            return wanted.Order.Sort(shown, element =>
                wanted.SortType == FurnitureSortType.Size ? (int)element.Furniture!.Size : element.OwnedResource.AcquisitionAt.Ticks);
        }
    }

    static long KeyOf(OwnedCharacterResource courier, CharacterSortType sort) => sort switch
    {
        CharacterSortType.Reality => (int)courier.Status.Rarity,
        CharacterSortType.Level => courier.Status.CurrentLevel,
        CharacterSortType.Power => courier.Status.Power,
        _ => courier.AcquisitionAt.Ticks,
    };

    /// <summary>
    /// A costume is sorted by the id of the courier who wears it. Without a master entry it gets 0,
    /// which puts it ahead of positive ids.
    /// </summary>
    static int WearerOf(OwnedLayoutElement element)
    {
        var id = element.OwnedResource.ResourceId;
        if (element.Category == HideoutResourceCategory.Character) return id;
        return AnotherCostumeMasterAPI.GetAnotherCostumeEntity(id)?.CharacterUniqId ?? 0;
    }
}
