namespace Ostra.Stores;

/// <summary>Calculates and pays the cost of upgrades.</summary>
static class UpgradeCosts
{
    public static RequiredItemDTO Require(ItemType type, int amount, string optionId = "")
    {
        var owned = type == ItemType.OstraCoin ? StatusAPI.GetOstraCoin() : InventoryStore.GetCount(type, optionId);
        return new(new(type, owned, optionId), amount, owned >= amount);
    }

    /// <summary>Converts the cost of an upgrade for the popup that asks for confirmation, and for <see cref="Pay"/>.</summary>
    public static UseItemDto ToUse(RequiredItemDTO required) =>
        new(required.ItemDto.OptionId == "" ? required.ItemDto with { OptionId = AppConstants.UnsetText } : required.ItemDto, required.RequiredCount);

    /// <summary>Takes the price and saves the upgrade in one transaction.</summary>
    /// <exception cref="InvalidOperationException">The player can't pay the price. Nothing was changed.</exception>
    public static void Pay(IReadOnlyList<UseItemDto> price, SpendRoute route, Action raise)
    {
        List<ItemAmount> items = [.. price.Select(use => use.ItemDto with { Amount = use.UseCount })];
        var coins = items.Where(item => item.Type == ItemType.OstraCoin).Sum(item => item.Amount);
        if (!StatusAPI.HasOstraCoin(coins)) throw new InvalidOperationException($"{coins} Ostra coins needed, but the player has fewer");
        RecordStore.Instance.InTransaction(() =>
        {
            InventoryStore.Spend(items);
            CurrencyWalletStore.Instance.SpendOstraCoin(items, new(route));
            raise();
        });
    }
}
