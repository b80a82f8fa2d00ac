namespace Ostra;

/// <summary>The tabs of the list of owned items.</summary>
public enum OwnedItemCategory { None = 0, Ticket = 1, Powerup = 2, Other = 3 }

public static class OwnedItemCategoryTable
{
    public static OwnedItemCategory GetCategory(ItemType type) => ItemKind.Of(type).InventoryTab;
}
