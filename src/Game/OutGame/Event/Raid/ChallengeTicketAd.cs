using Ostra.Stores;

namespace Ostra.OutGame.Event;

/// <summary>Gives the player tickets for watching an ad, or without it if they have a pass.</summary>
public static class ChallengeTicketAd
{
    /// <returns>Whether the player has received the tickets.</returns>
    public static async Task<bool> WatchAsync(CancellationToken token)
    {
        if (!RaidEntrance.IsJobOn()) return false;
        if (VipPassStore.Instance.Passes.CurrentValue?.HasAnyActivePass != true && !await RewardedVideoAd.TryShowAsync(token)) return false;
        var tickets = ChallengeTicketStore.Instance.TicketCount;
        var before = tickets.CurrentValue;
        EventBus.Instance.Publish(new ChallengeTicketAdRewardAction());
        // Show the number received: it is less than the ad promises if the player can't hold more tickets.
        Notices.Tell(PopupTexts.Confirm,
            CommonTexts.Format("receive_challenge_ticket_reward_from_video_ad", tickets.CurrentValue - before));
        return true;
    }
}
