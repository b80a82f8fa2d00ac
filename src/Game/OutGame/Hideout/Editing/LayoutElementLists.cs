using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>What the lists of the editor show, filtered and sorted as the player wants them.</summary>
public static class LayoutElementLists
{
    static IReadOnlyList<OwnedLayoutElement> Owned(HideoutResourceCategory category) =>
        HideoutServices.Store.OwnedElements.GetValueOrDefault(category) ?? [];

    public static IEnumerable<OwnedLayoutElement> Backgrounds =>
        Sort(Owned(HideoutResourceCategory.Background), LayoutSelectFilterStore.Instance.BackgroundOrder, element => element.OwnedResource.AcquisitionAt.Ticks);

    /// <summary>Each courier is followed by its costumes, unless sorting parts them.</summary>
    public static IEnumerable<OwnedLayoutElement> Couriers
    {
        get
        {
            var all = Owned(HideoutResourceCategory.Character).Concat(Owned(HideoutResourceCategory.AnotherCostume)).OrderBy(WearerOf);
            if (CharacterStore.Instance.SelectCharacterConditional.CurrentValue is not { } wanted) return all;
            return Sort(all.Where(element => element.OwnedResource is OwnedCharacterResource courier
                    && (Allows(wanted.SelectedNameTags, courier.Tag) || wanted.SelectedNameTags.Contains(courier.PairCharacterTag))
                    && Allows(wanted.SelectedSeriesTags, courier.SkinTag) && Allows(wanted.Rarities, courier.Status.Rarity)
                    && Allows(wanted.Attributes, courier.Status.PieceColor)),
                wanted.OrderType, element => KeyOf((OwnedCharacterResource)element.OwnedResource, wanted.SortType));
        }
    }

    public static IEnumerable<OwnedLayoutElement> Furniture
    {
        get
        {
            var wanted = LayoutSelectFilterStore.Instance.Condition;
            return Sort(Owned(HideoutResourceCategory.Furniture)
                .Where(element => Allows(wanted.SelectedSeriesTags, element.OwnedResource.Tag)
                    && Allows(wanted.SizeFilters, element.Furniture!.Size)),
                wanted.Order,
                element =>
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

    static int WearerOf(OwnedLayoutElement element) => element.Category == HideoutResourceCategory.Character ? element.OwnedResource.ResourceId
        : AnotherCostumeMasterAPI.GetAnotherCostumeEntity(element.OwnedResource.ResourceId)?.CharacterUniqId ?? 0;

    /// <summary>An empty filter lets everything through.</summary>
    static bool Allows<T>(IReadOnlyList<T> chosen, T value) => chosen.Count == 0 || chosen.Contains(value);

    static IEnumerable<OwnedLayoutElement> Sort(IEnumerable<OwnedLayoutElement> elements, SortOrder order,
        Func<OwnedLayoutElement, long> key) =>
        order == SortOrder.Ascending ? elements.OrderBy(key) : elements.OrderByDescending(key);
}
