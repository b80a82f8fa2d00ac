using System.Globalization;

namespace Ostra;

/// <summary>One reward on its way to the player.</summary>
/// <param name="ValidateId">The id by which a server can check the amount of a currency; 0 to look it up by the amount.</param>
/// <param name="RewardKey">Only for what the backend itself grants.</param>
public sealed record RewardEntry(ItemAmount Item, RewardRouteKey RouteKey, int ValidateId = 0, RewardKey? RewardKey = null)
{
    /// <summary>The reward as it is written to the action log.</summary>
    public string LogLine =>
        string.Create(CultureInfo.InvariantCulture, $"{Item.Type},{Item.OptionId},{Item.Amount},{RouteKey.Type},{RouteKey.IdText}");
}

public static class RewardEntryFactory
{
    /// <summary>Whether the backend has to grant this item. The game grants all other rewards itself.</summary>
    public static bool IsServerCurrency(ItemType type) => type is ItemType.FreeCoin or ItemType.GachaTicket;

    public static RewardEntry Create(ItemAmount item, RewardRouteKey routeKey, int validateId = 0, RewardKey? rewardKey = null) =>
        new(item, routeKey, validateId, rewardKey);

    /// <summary>Makes the key only when the item needs one.</summary>
    public static RewardEntry Create(ItemAmount item, RewardRouteKey routeKey, int validateId, Func<ItemAmount, RewardKey> rewardKey) =>
        new(item, routeKey, validateId, IsServerCurrency(item.Type) ? rewardKey(item) : null);

    public static RewardEntry[] CreateAll(IEnumerable<ItemAmount> items, RewardRouteKey routeKey) =>
        [.. items.Select(item => Create(item, routeKey))];

    public static RewardEntry[] CreateAll(IEnumerable<(ItemAmount Item, RewardRouteKey RouteKey)> items) =>
        [.. items.Select(entry => Create(entry.Item, entry.RouteKey))];

    public static RewardEntry[] CreateAll(IEnumerable<(ItemAmount Item, RewardRouteKey RouteKey, int ValidateId, RewardKey? RewardKey)> items) =>
        [.. items.Select(entry => Create(entry.Item, entry.RouteKey, entry.ValidateId, entry.RewardKey))];
}
