namespace Ostra.Stores;

/// <summary>What it takes to raise somebody or something, and paying for it.</summary>
static class GrowthCosts
{
    public static RequiredItemDTO Require(ItemType type, int amount, string optionId = "")
    {
        var owned = type == ItemType.OstraCoin ? StatusAPI.GetOstraCoin() : InventoryStore.GetCount(type, optionId);
        return new(new(type, owned, optionId), amount, owned >= amount);
    }

    /// <summary>For the question whether to do it.</summary>
    public static UseItemDto ToUse(RequiredItemDTO required) =>
        new(required.ItemDto.OptionId == "" ? required.ItemDto with { OptionId = AppConstants.UnsetText } : required.ItemDto, required.RequiredCount);

    /// <summary>The price is taken and what it pays for written in one moment.</summary>
    /// <exception cref="InvalidOperationException">The player hasn't got as much. Nothing has happened.</exception>
    public static void Pay(IReadOnlyList<UseItemDto> price, SpendRoute route, Action raise)
    {
        List<ItemAmount> items = [.. price.Select(use => use.ItemDto with { Amount = use.UseCount })];
        var coins = items.Where(item => item.Type == ItemType.OstraCoin).Sum(item => item.Amount);
        if (!StatusAPI.HasOstraCoin(coins)) throw new InvalidOperationException($"{coins} coins are not there");
        RecordStore.Instance.InTransaction(() =>
        {
            InventoryStore.Spend(items);
            CurrencyWalletStore.Instance.SpendOstraCoin(items, new(route));
            raise();
        });
    }
}
