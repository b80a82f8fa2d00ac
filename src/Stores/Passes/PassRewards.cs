using System.Globalization;

namespace Ostra.Stores;

/// <summary>A reward of a pass that the player can receive now.</summary>
/// <param name="Key">Creates the key by which the backend recognizes the reward, if the backend has to grant it.</param>
sealed record PassReward(int RewardId, int Type, int ItemId, int Amount, int ValidateId, RewardRouteKey Route,
    Func<ItemAmount, RewardKey> Key)
{
    public ItemAmount Item { get; } = new((ItemType)Type, Amount, ItemId.ToString(CultureInfo.InvariantCulture));
}

static class PassRewards
{
    /// <summary>
    /// Gives the rewards and marks them as received in one transaction, so that a second tap can't receive
    /// them again. Rewards that the backend has to grant wait in the gift box if it doesn't answer.
    /// </summary>
    /// <param name="show">Called with the rewards that the player has now.</param>
    /// <exception cref="GiftBoxFallbackException">Some rewards wait in the gift box. Thrown after the others were shown.</exception>
    public static async Task GiveAsync(IReadOnlyList<PassReward> rewards, Action<IReadOnlyList<int>> markReceived,
        Action<IReadOnlyList<RewardItemDto>> show)
    {
        if (rewards.Count == 0) return;
        GiftBoxFallbackException? waiting = null;
        try
        {
            var ids = rewards.Select(reward => reward.RewardId);
            var goods = rewards.Select(reward => RewardEntryFactory.Create(reward.Item, reward.Route, reward.ValidateId, reward.Key));
            await PurchaseTransaction.DeliverAsync(() => markReceived([.. ids]), [.. goods]);
        }
        catch (GiftBoxFallbackException some)
        {
            waiting = some;
        }
        // For rewards that wait in the gift box, the exception has a message of its own.
        var untold = waiting?.Waiting.ToList() ?? [];
        var received = rewards.Where(reward => !untold.Remove(reward.Item)).Select(Describe).ToList();
        if (received.Count > 0) show(received);
        if (waiting is not null) throw waiting;
    }

    static RewardItemDto Describe(PassReward reward) =>
        new(GiftBoxStore.DisplayDetail(reward.Item), reward.Amount, GiftBoxStore.DisplayName(reward.Item),
            GiftBoxStore.LimitBreaksOf(reward.Item));
}
