namespace Ostra;

/// <summary>How many of a thing a player may hold, and what each one more is worth.</summary>
public static class ItemLimitAPI
{
    /// <summary>The row of this very thing, else the one for all of its kind.</summary>
    public static ItemLimitEntity? Find(ItemType type, int id)
    {
        var rows = DataContainers.Instance.Outgame.ItemLimitList.OrEmpty();
        return rows.FirstOrDefault(row => row.ItemType == (int)type && row.ItemOptionId == $"{id}")
            ?? rows.FirstOrDefault(row => row.ItemType == (int)type && row.ItemOptionId == "");
    }

    /// <summary>What comes in its place; none for what waits until there is room again.</summary>
    public static ItemAmount? PaidOut(ItemType type, int id, int amount) => Find(type, id) is { } limit
        ? new((ItemType)limit.ConvertItemType, (int)Math.Min((long)limit.ConvertAmount * amount, int.MaxValue), limit.ConvertOptionId)
        : null;
}
