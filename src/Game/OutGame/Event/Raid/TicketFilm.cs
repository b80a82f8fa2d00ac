using Ostra.Stores;

namespace Ostra.OutGame.Event;

/// <summary>A film brings tickets; whoever holds a pass gets them without it.</summary>
public static class TicketFilm
{
    /// <returns>Whether there were any.</returns>
    public static async Task<bool> WatchAsync(CancellationToken token)
    {
        if (!RaidEntrance.IsJobOn()) return false;
        if (VipPassStore.Instance.Passes.CurrentValue?.HasAnyActivePass != true && !await RewardedVideoAd.TryShowAsync(token)) return false;
        var tickets = ChallengeTicketStore.Instance.TicketCount;
        var before = tickets.CurrentValue;
        EventBus.Instance.Publish(new ChallengeTicketAdRewardAction());
        // Fewer than a film has when they fill the pocket.
        Notices.Tell(PopupTexts.Confirm,
            CommonTexts.Format("receive_challenge_ticket_reward_from_video_ad", tickets.CurrentValue - before));
        return true;
    }
}
