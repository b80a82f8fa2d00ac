/*
 * Copies the rows of the single room into the tables that are divided by location. Each method
 * handles one kind of element, keeps ids and positions, and uses the location both as DivisionId
 * and as the key for saving. The old rows are only read. None of the methods records that the move
 * is done; SetMigrated does that separately.
 */
namespace Ostra;

/// <summary>
/// This part moves the layout of players from earlier versions, which had only one room, to
/// a location. Poses weren't stored then, so couriers get a suitable one when they appear.
/// </summary>
public static partial class HideoutLocateApi
{
    const string NoPose = "Empty";

    /// <summary>
    /// Without an old background nothing is saved, and the location keeps what it has.
    /// </summary>
    public static void CopyLayoutedBackgroundToLocation(int locationId)
    {
        if (Player.PlayerHideoutLayoutedBackground is { } row)
            Store.SaveKeyed(new PlayerHideoutLayoutedBackgroundInLocationRecord
            {
                Id = row.Id, ResourceId = row.ResourceId, DivisionId = locationId,
            }, locationId);
    }

    /// <summary>
    /// LayoutId and ParentLayoutId are copied unchanged, so that links between elements still match
    /// in the new location. Assigning new ids in just one of these methods would break them.
    /// </summary>
    public static void CopyLayoutedCharactersToLocation(int locationId) => Store.SaveKeyedList(
        Player.PlayerHideoutLayoutedCharacterList.ConvertAll(row => new PlayerHideoutLayoutedCharacterInLocationRecord
        {
            Id = row.Id, ResourceId = row.ResourceId, LayoutId = row.LayoutId, ParentLayoutId = row.ParentLayoutId,
            AnchorIndexX = row.AnchorIndexX, AnchorIndexY = row.AnchorIndexY, DivisionId = locationId, PoseState = NoPose,
        }), locationId);

    /// <summary>
    /// Furniture has neither a parent nor a pose to carry over.
    /// </summary>
    public static void CopyLayoutedFurnituresToLocation(int locationId) => Store.SaveKeyedList(
        Player.PlayerHideoutLayoutedFurnitureList.ConvertAll(row => new PlayerHideoutLayoutedFurnitureInLocationRecord
        {
            Id = row.Id, ResourceId = row.ResourceId, LayoutId = row.LayoutId, AnchorIndexX = row.AnchorIndexX,
            AnchorIndexY = row.AnchorIndexY, DivisionId = locationId,
        }), locationId);

    public static void CopyLayoutedAnotherCostumesToLocation(int locationId) => Store.SaveKeyedList(
        Player.PlayerHideoutLayoutedAnotherCostumeList.ConvertAll(row => new PlayerHideoutLayoutedAnotherCostumeInLocationRecord
        {
            Id = row.Id, ResourceId = row.ResourceId, LayoutId = row.LayoutId, ParentLayoutId = row.ParentLayoutId,
            AnchorIndexX = row.AnchorIndexX, AnchorIndexY = row.AnchorIndexY, DivisionId = locationId, PoseState = NoPose,
        }), locationId);
}
