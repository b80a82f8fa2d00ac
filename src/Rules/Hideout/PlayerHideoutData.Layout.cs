/*
 * Joins the rows that say where things stand in a location with the owned elements in the
 * dictionaries of this class, and writes layouts and flags back through Store. Reads go from a
 * Player list through Placed, or a query for furniture, and drop rows whose resource isn't in the
 * matching dictionary. Those dictionaries are empty until BuildOwnedElements has run, so nothing
 * appears as placed before then. Saving takes no location from the caller but uses
 * CurrentLocateId, while the read methods take the location as an argument.
 */
namespace Ostra;

/// <summary>This part reads and saves the layout of each location. Nothing is cached.</summary>
public sealed partial class PlayerHideoutData
{
    /// <summary>
    /// Placed gives null for a row without an owned courier, and OfType drops the nulls. The rows
    /// are fetched at the call, but OwnedCharacters is looked up during enumeration, so a result
    /// enumerated after a rebuild uses the new dictionary.
    /// </summary>
    public IEnumerable<LayoutedCharacter> GetPlacedCharacters(int locateId) =>
        CharactersIn(locateId).Select(Placed).OfType<LayoutedCharacter>();
    public IEnumerable<LayoutedAnotherCostume> GetPlacedAnotherCostumes(int locateId) =>
        AnotherCostumesIn(locateId).Select(Placed).OfType<LayoutedAnotherCostume>();
    /// <summary>
    /// Null means either that no row has this id or that its courier isn't in OwnedCharacters. If
    /// several rows match, the first one decides.
    /// </summary>
    public LayoutedCharacter? FindPlacedCharacter(int locateId, int resourceId) =>
        CharactersIn(locateId).Find(row => row.ResourceId == resourceId) is { } row ? Placed(row) : null;
    public LayoutedAnotherCostume? FindPlacedAnotherCostume(int locateId, int resourceId) =>
        AnotherCostumesIn(locateId).Find(row => row.ResourceId == resourceId) is { } row ? Placed(row) : null;

    /// <summary>
    /// Rows with the same ResourceId share one OwnedFurniture, so only LayoutId and the anchor can
    /// tell such pieces apart.
    /// </summary>
    public IEnumerable<LayoutedFurniture> GetPlacedFurnitures(int locateId) =>
        from row in Player.GetPlayerHideoutLayoutedFurnitureInLocationList(locateId) ?? []
        let owned = OwnedFurnitures.GetValueOrDefault(row.ResourceId)
        where owned is not null
        select new LayoutedFurniture(owned, row.LayoutId, (row.AnchorIndexX, row.AnchorIndexY));

    public LayoutedBackground? GetPlacedBackground(int locateId)
    {
        // Null has two causes: no background row for the location, or one that names a background
        // missing from OwnedBackgrounds.
        if (Player.GetPlayerHideoutLayoutedBackgroundInLocation(locateId) is not { } row) return null;
        return OwnedBackgrounds.TryGetValue(row.ResourceId, out var owned) ? new(owned) : null;
    }

    /// <summary>
    /// A missing list becomes an empty one, so callers can use Find and Select without a null
    /// check.
    /// </summary>
    static List<PlayerHideoutLayoutedCharacterInLocationRecord> CharactersIn(int locateId) =>
        Player.GetPlayerHideoutLayoutedCharacterInLocationList(locateId) ?? [];
    static List<PlayerHideoutLayoutedAnotherCostumeInLocationRecord> AnotherCostumesIn(int locateId) =>
        Player.GetPlayerHideoutLayoutedAnotherCostumeInLocationList(locateId) ?? [];

    // Couriers who aren't available at the moment are left out. Their rows are kept until the room is saved again.
    LayoutedCharacter? Placed(PlayerHideoutLayoutedCharacterInLocationRecord row) =>
        OwnedCharacters.TryGetValue(row.ResourceId, out var owned)
        ? new(owned, row.LayoutId, row.ParentLayoutId, (row.AnchorIndexX, row.AnchorIndexY), row.PoseState) : null;

    LayoutedAnotherCostume? Placed(PlayerHideoutLayoutedAnotherCostumeInLocationRecord row) =>
        OwnedAnotherCostumes.TryGetValue(row.ResourceId, out var owned)
        ? new(owned, row.LayoutId, row.ParentLayoutId, (row.AnchorIndexX, row.AnchorIndexY), row.PoseState) : null;

    /// <summary>
    /// The four arguments together are the whole layout, and background must not be null, as its
    /// Owned is read without a check. Ids are numbered by position in each list: three couriers get
    /// 1, 2 and 3, and the next save starts at 1 again. DivisionId carries the location, so equal
    /// Ids in two locations are told apart by it.
    /// </summary>
    public void SaveLocationLayout(IReadOnlyList<LayoutedCharacter> characters, IReadOnlyList<LayoutedFurniture> furnitures,
        IReadOnlyList<LayoutedAnotherCostume> anotherCostumes, LayoutedBackground background)
    {
        // Read once, so that all four saves go to the same location.
        var location = CurrentLocateId;
        Store.InTransaction(() =>
        {
            Store.SaveKeyedList(
            [
                .. characters.Select((placed, i) => new PlayerHideoutLayoutedCharacterInLocationRecord
                {
                    Id = i + 1, ResourceId = placed.Owned.ResourceId, LayoutId = placed.LayoutId, ParentLayoutId = placed.ParentLayoutId,
                    AnchorIndexX = placed.AnchorIndex.X, AnchorIndexY = placed.AnchorIndex.Y, PoseState = placed.PoseState,
                    DivisionId = location,
                }),
            ], location);
            Store.SaveKeyedList(
            [
                .. furnitures.Select((placed, i) => new PlayerHideoutLayoutedFurnitureInLocationRecord
                {
                    Id = i + 1, ResourceId = placed.Owned.ResourceId, LayoutId = placed.LayoutId,
                    AnchorIndexX = placed.AnchorIndex.X, AnchorIndexY = placed.AnchorIndex.Y, DivisionId = location,
                }),
            ], location);
            // A location has a single background, so its Id is fixed at 1 and one row is saved
            // instead of a list.
            Store.SaveKeyed(new PlayerHideoutLayoutedBackgroundInLocationRecord
            {
                Id = 1, ResourceId = background.Owned.ResourceId, DivisionId = location,
            }, location);
            Store.SaveKeyedList(
            [
                .. anotherCostumes.Select((placed, i) => new PlayerHideoutLayoutedAnotherCostumeInLocationRecord
                {
                    Id = i + 1, ResourceId = placed.Owned.ResourceId, LayoutId = placed.LayoutId, ParentLayoutId = placed.ParentLayoutId,
                    AnchorIndexX = placed.AnchorIndex.X, AnchorIndexY = placed.AnchorIndex.Y, PoseState = placed.PoseState,
                    DivisionId = location,
                }),
            ], location);
        });
    }

    /// <summary>
    /// Copies IsCognized from each given resource to the player's row of the same category and id.
    /// The flag is taken as it is, so false also overwrites true.
    /// </summary>
    public void UpdateCognized(IReadOnlyList<OwnedResource> resources) => Store.InTransaction(() =>
    {
        Update(Player.PlayerHideoutOwnedCharacterList, HideoutResourceCategory.Character);
        Update(Player.PlayerHideoutOwnedFurnitureList, HideoutResourceCategory.Furniture);
        Update(Player.PlayerHideoutOwnedBackgroundList, HideoutResourceCategory.Background);
        Update(Player.PlayerHideoutOwnedAnotherCostumeList, HideoutResourceCategory.AnotherCostume);

        // Generic because the four lists have different row types. The constraint supplies the
        // ResourceId and IsCognized that they share.
        void Update<T>(List<T> rows, HideoutResourceCategory category) where T : class, IRecord, IPlayerHideoutOwnedItemRecord
        {
            foreach (var resource in resources.Where(resource => resource.Category == category))
                Store.Change(rows.Find(row => row.ResourceId == resource.ResourceId), row => row.IsCognized = resource.IsCognized);
        }
    });

    public void UpdateKnownActions(IReadOnlyList<HideoutAction> actions) => Store.InTransaction(() =>
    {
        foreach (var action in actions)
        {
            var owned = Player.PlayerHideoutOwnedActionList.Find(row => row.ActionId == action.ActionId);
            // Find gives null for an action that the player has no row for. A false result is
            // logged and the loop goes on, so one unknown action doesn't stop the others.
            if (!Store.Change(owned, row => row.IsKnownAction = action.IsKnownAction))
                Log.Error($"hideout action is not owned. ActionId: {action.ActionId}");
        }
    });

    public LayoutLimits GetLayoutCountLimits() => LayoutLimits.Current;
}
