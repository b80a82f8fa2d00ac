using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Hands rewards to the gift box, and gifts to the player.</summary>
public static class RewardReceiveActions
{
    public static Task ReceiveRewardsAsync(GiftItemDto reward, CancellationToken cancellation) =>
        ReceiveRewardsAsync([reward], cancellation);

    /// <summary>Puts the rewards into the gift box before it returns.</summary>
    public static Task ReceiveRewardsAsync(IReadOnlyList<GiftItemDto> rewards, CancellationToken cancellation)
    {
        GiftBoxStore.Put(rewards);
        return Task.CompletedTask;
    }

    public static void ReceiveRewards(GiftItemDto reward) => GiftBoxStore.Put([reward]);
    public static void ReceiveRewards(IReadOnlyList<GiftItemDto> rewards) => GiftBoxStore.Put(rewards);

    // These can't be cancelled: a gift must not be left half received.
    public static Task ReceiveGiftAsync(int playerGiftBoxId, CancellationToken cancellation) =>
        ReceiveAndShowAsync(new GiftBoxReceiveAction(playerGiftBoxId));
    public static Task ReceiveAllGiftsAsync(bool isReceiveStamina, CancellationToken cancellation) =>
        ReceiveAndShowAsync(new GiftBoxReceiveAllAction(isReceiveStamina));

    static async Task ReceiveAndShowAsync<TAction>(TAction action)
    {
        try
        {
            await EventBus.Instance.PublishAsync(action);
        }
        finally
        {
            if (GiftBoxStore.Instance.LastReceived.Count > 0) EventBus.Instance.Publish(new GiftBoxShowReceivedAction());
        }
    }
}
