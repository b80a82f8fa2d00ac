using System.Globalization;

namespace Ostra;

/// <summary>The amounts of all items that are merely counted. Setting an amount replaces the old one: callers do the sums.</summary>
public static class ItemInventoryAPI
{
    static List<PlayerItemInventoryRecord> Rows => Player.PlayerItemInventoryList;

    public static IReadOnlyList<PlayerItemInventoryRecord> GetAll() => Rows;

    public static void SetItem(string key, ItemAmount item)
    {
        var owned = Rows.Find(row => row.ItemKey == key && (row.OptionalId == "" || row.OptionalId == item.OptionId));
        if (!Store.Change(owned, Set))
        {
            var added = new PlayerItemInventoryRecord();
            Set(added);
            Store.Add(added);
        }

        void Set(PlayerItemInventoryRecord row)
        {
            row.ItemKey = key;
            row.ItemType = (int)item.Type;
            row.Amount = item.Amount;
            row.OptionalId = item.OptionId;
        }
    }

    public static void SetItems(IReadOnlyList<(string Key, ItemAmount Item)> items) => Store.InTransaction(() =>
    {
        foreach (var (key, item) in items) SetItem(key, item);
    });

    /// <summary>Returns the player's items. Rows with an option id are left out, unless the type is <see cref="ItemStorage.CountedPerOption"/>.</summary>
    public static List<ItemAmount> GetOwnedItems() =>
    [
        .. Rows.Where(row => row.OptionalId == "" || ItemKind.Of((ItemType)row.ItemType).Storage == ItemStorage.CountedPerOption)
            .Select(row => new ItemAmount((ItemType)row.ItemType, row.Amount, row.OptionalId)),
    ];

    public static int GetAmount(ItemType type) => Amount(row => row.ItemType == (int)type && row.OptionalId == "");

    public static int GetAmountWithOption(ItemType type, int optionId)
    {
        var option = optionId.ToString(CultureInfo.InvariantCulture);
        return Amount(row => row.ItemType == (int)type && row.OptionalId == option);
    }

    /// <summary>If <paramref name="optionId"/> is 0, returns the amount in the first row of the type, whatever its option.</summary>
    public static int FindAmount(ItemType type, int optionId) =>
        optionId < 1 ? Amount(row => row.ItemType == (int)type) : GetAmountWithOption(type, optionId);

    static int Amount(Predicate<PlayerItemInventoryRecord> fits) => Rows.Find(fits)?.Amount ?? 0;
}
