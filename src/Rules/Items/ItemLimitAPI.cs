namespace Ostra;

/// <summary>How many of an item a player can hold, and what they get instead of further ones.</summary>
public static class ItemLimitAPI
{
    /// <summary>Returns the row of this item, or else the one for its whole type.</summary>
    public static ItemLimitEntity? Find(ItemType type, int id)
    {
        var rows = DataContainers.Instance.Outgame.ItemLimitList.OrEmpty();
        return RowOf($"{id}") ?? RowOf("");

        ItemLimitEntity? RowOf(string optionId) => rows.FirstOrDefault(row => row.ItemType == (int)type && row.ItemOptionId == optionId);
    }

    /// <summary>Returns what the player gets instead of items above the limit, or null if the item has no limit.</summary>
    public static ItemAmount? PaidOut(ItemType type, int id, int amount) => Find(type, id) is { } limit
        ? new((ItemType)limit.ConvertItemType, (int)Math.Min((long)limit.ConvertAmount * amount, int.MaxValue), limit.ConvertOptionId)
        : null;
}
