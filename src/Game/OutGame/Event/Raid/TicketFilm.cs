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
        EventBus.Instance.Publish(new ChallengeTicketAdRewardAction());
        Notices.Tell(PopupTexts.Confirm,
            CommonTexts.Format("receive_challenge_ticket_reward_from_video_ad", RaidEventConstants.GetInt("movie_reward_ticket_count")));
        return true;
    }
}
