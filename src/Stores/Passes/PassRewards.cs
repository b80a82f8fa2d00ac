using System.Globalization;

namespace Ostra.Stores;

/// <summary>One reward of a pass that the player may have now.</summary>
/// <param name="Key">Names it to the backend, for what that grants.</param>
sealed record PassReward(int RewardId, int Type, int ItemId, int Amount, int ValidateId, RewardRouteKey Route,
    Func<ItemAmount, RewardKey> Key)
{
    public ItemAmount Item { get; } = new((ItemType)Type, Amount, ItemId.ToString(CultureInfo.InvariantCulture));
}

static class PassRewards
{
    /// <summary>
    /// Gives them and notes it in one moment. Nothing can fail in between, and a second tap finds them received. What the backend
    /// has to grant waits in the gift box when it doesn't answer.
    /// </summary>
    /// <param name="show">Is told what the player has got.</param>
    public static async Task GiveAsync(IReadOnlyList<PassReward> rewards, Action<IReadOnlyList<int>> markReceived,
        Action<IReadOnlyList<RewardItemDto>> show)
    {
        if (rewards.Count == 0) return;
        GiftBoxFallbackException? waiting = null;
        try
        {
            await PaidGoods.DeliverAsync(() => markReceived([.. rewards.Select(reward => reward.RewardId)]),
                [.. rewards.Select(reward => RewardEntryFactory.Create(reward.Item, reward.Route, reward.ValidateId, reward.Key))]);
        }
        catch (GiftBoxFallbackException some)
        {
            waiting = some;
        }
        // What waits in the gift box is told by itself.
        var untold = waiting?.Waiting.ToList() ?? [];
        var received = rewards.Where(reward => !untold.Remove(reward.Item)).Select(Describe).ToList();
        if (received.Count > 0) show(received);
        if (waiting is not null) throw waiting;
    }

    static RewardItemDto Describe(PassReward reward) =>
        new(GiftBoxStore.DisplayDetail(reward.Item), reward.Amount, GiftBoxStore.DisplayName(reward.Item),
            GiftBoxStore.LimitBreaksOf(reward.Item));
}
