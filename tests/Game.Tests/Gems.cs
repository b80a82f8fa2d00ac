namespace Ostra.Tests;

static class Gems
{
    /// <summary>Gives the player free gems, as a login bonus does.</summary>
    public static Task GiveAsync(int amount)
    {
        var gems = new ItemAmount(ItemType.FreeCoin, amount);
        var bonus = RewardEntryFactory.Create(gems, new(RewardRoute.LoginBonus, 1), 0, RewardKeyFactory.ForLoginBonus(1, 1, gems));
        return EventBus.Instance.PublishAsync(new AcquireServerCurrencyAction([bonus]));
    }
}
