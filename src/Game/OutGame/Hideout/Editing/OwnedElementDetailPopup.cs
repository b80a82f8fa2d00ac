/*
 * Fills a popup with the title, picture, texts and owned amount of one resource, treating
 * everything that isn't furniture as a backdrop.
 */
namespace Ostra.OutGame.Hideout;

/// <summary>Shows the description of a piece of furniture or a backdrop, and how many of it the player has.</summary>
public sealed class OwnedElementDetailPopup : ClosePopup
{
    const int BackgroundStars = 1;

    Text _title = null!, _name = null!, _description = null!, _quantity = null!;
    Thumb _thumb = null!;

    public void Setup(OwnedResource owned)
    {
        var id = owned.ResourceId;
        var isFurniture = owned.Category == HideoutResourceCategory.Furniture;
        var type = isFurniture ? ItemType.Furniture : ItemType.HideoutBackGround;
        _title.Value = LocalizedText.Get(isFurniture
            ? "owned-element-detail-popup-furniture-title" : "owned-element-detail-popup-back-ground-title");
        // Furniture takes its frame from its rarity, or 0 if it has no master entry. Backdrops all
        // use the same fixed value.
        _thumb.Setup(type, id, (ThumbFrame)(isFurniture ? HideoutAPI.GetFurniture(id)?.FurnitureRarity ?? 0 : BackgroundStars));
        _name.Value = RewardLookup.GetName(type, id);
        _description.Value = RewardLookup.GetDescription(type, id);
        _quantity.Value = $"×{owned.OwnedCount:N0}";
        // Calls the inherited overload, after the contents have been filled in.
        Setup(useDefaultButtonSE: true);
    }
}
