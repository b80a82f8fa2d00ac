using Shared.Utility;

namespace Ostra.Stores;

public sealed record UpdateReceivedLikeInformationAction : IAsyncAction;
/// <param name="Request">The stored request, which is kept until the like is counted.</param>
public sealed record SendLikeAction(string TargetUserId, PlayerPaymentRecord Request) : IAsyncAction;
/// <summary>Chooses the gift that the player is about to get: the one from an unfinished request, or else a random one.</summary>
public sealed record PrepareSocialGiftAction;
/// <param name="Payment">The stored request, which is kept until the player has the gift.</param>
public sealed record IncrementReceivedSocialGiftCountAction(PlayerPaymentRecord Payment) : IAsyncAction;
public sealed record UpdateTrendAndFriendUserStatusAction(IReadOnlyList<FriendModel> Friends) : IAsyncAction;
public sealed record ClearFriendUserStatusAction;
public sealed record UpdateRecommendUsersAction : IAsyncAction;
public sealed record RefreshHideoutScoreAction : IAsyncAction;

/// <summary>
/// Likes, gifts and visits. Exceptions reach the calling view. Likes and gifts are stored as requests before the backend is
/// asked. If its answer gets lost, they are completed when the player next comes to the map, and count for missions then.
/// </summary>
public static class SocialActions
{
    static EventBus Bus => EventBus.Instance;
    static HideoutSocialStore Store => HideoutSocialStore.Instance;

    public static async Task UpdateReceivedLikeInformation(CancellationToken cancellation)
    {
        await Bus.PublishAsync(new UpdateReceivedLikeInformationAction(), cancellation);
        // The number of all likes that the hideout has ever received.
        PlayerMissionAPI.RaiseProgressTo(MissionKeys.GoodReceived, Store.LikeRewardState.CurrentValue?.Status.LikeCountUntilNow ?? 0);
    }

    public static async Task SendLike(string targetUserId, CancellationToken cancellation)
    {
        var today = TimeUtility.DayStartOf(TimeUtility.NowSeconds);
        var like = PendingPaymentAPI.Open(PaymentPurpose.ForLike(today, targetUserId));
        await Bus.PublishAsync(new SendLikeAction(targetUserId, like), cancellation);
        CountLike(like);
        // Makes the lists reload the next time that they are opened, to show the like.
        ClearFriendUserStatus();
    }

    static void CountLike(PlayerPaymentRecord like) => RecordStore.Instance.InTransaction(() =>
    {
        if (PendingPaymentAPI.IsSettled(like)) return;
        PendingPaymentAPI.Settle(like);
        PlayerMissionAPI.AddProgressByKey(MissionKeys.GoodSent);
    });

    /// <summary>
    /// Receives the gift that likes have earned. The request is stored before it is sent: if anything
    /// fails in between, the player gets the gift once, with the next try or on coming to the map.
    /// </summary>
    /// <returns>Null if there are no gifts at the moment.</returns>
    public static async Task<SocialGift?> ReceiveSocialGift(CancellationToken cancellation)
    {
        if (Prepare() is not { } gift) return null;
        // Stores which gift it is, so that a retry is for the same one.
        var payment = PendingPaymentAPI.Open(PaymentPurpose.ForLikeGift(gift.Reward.RewardRoute));
        await Bus.PublishAsync(new IncrementReceivedSocialGiftCountAction(payment), cancellation);
        Give(gift, payment);
        HideoutRewardActions.RefreshBadge();
        return gift;
    }

    /// <summary>
    /// Completes a like or a gift that the backend has counted, but whose answer got lost. Returns null if the request is for something else.
    /// </summary>
    internal static Task? RecallAsync(PlayerPaymentRecord payment)
    {
        if (PaymentPurpose.Of(payment).LikedUserId is { } user) return RecallAsync(payment, user);
        return HideoutSocialStore.FindGift(payment) is { } gift ? RecallAsync(payment, gift) : null;
    }

    static async Task RecallAsync(PlayerPaymentRecord like, string targetUserId)
    {
        await HideoutSocialStore.SendLikeAsync(targetUserId, like, isRecall: true, CancellationToken.None);
        CountLike(like);
    }

    static async Task RecallAsync(PlayerPaymentRecord payment, SocialGift gift)
    {
        await HideoutSocialStore.CountGiftAsync(payment, isRecall: true, CancellationToken.None);
        Give(gift, payment);
    }

    static void Give(SocialGift gift, PlayerPaymentRecord payment) => RecordStore.Instance.InTransaction(() =>
    {
        if (PendingPaymentAPI.IsSettled(payment)) return;
        PendingPaymentAPI.Settle(payment);
        RewardReceiveActions.ReceiveRewards(gift.Reward);
        PlayerMissionAPI.AddProgressByKey(MissionKeys.PresentReceived);
    });

    /// <summary>Receives another gift, for watching a video. This doesn't need the backend.</summary>
    /// <inheritdoc cref="ReceiveSocialGift"/>
    public static SocialGift? ReceiveBonusSocialGift()
    {
        if (Prepare() is not { } gift) return null;
        RewardReceiveActions.ReceiveRewards(gift.Reward);
        return gift;
    }

    static SocialGift? Prepare()
    {
        Bus.Publish(new PrepareSocialGiftAction());
        return Store.SocialGift.CurrentValue;
    }

    /// <summary>Loads the lists of users once each time that the hideout opens, and again after <see cref="ClearFriendUserStatus"/>.</summary>
    public static async Task UpdateTrendAndFriendUserStatus(CancellationToken cancellation)
    {
        if (Store.IsFriendUserStatusLoaded) return;
        await FriendActions.RefreshFriendListAsync(cancellation);
        await Bus.PublishAsync(new UpdateTrendAndFriendUserStatusAction(FriendStore.Instance.Friends.CurrentValue ?? []), cancellation);
    }

    /// <summary>
    /// Updates the score that other players see. Called when the player enters their hideout, as boosts for couriers may have begun or ended.
    /// </summary>
    public static Task RefreshHideoutScore(CancellationToken cancellation) =>
        Bus.PublishAsync(new RefreshHideoutScoreAction(), cancellation);

    public static void ClearFriendUserStatus() => Bus.Publish(new ClearFriendUserStatusAction());
    public static Task UpdateRecommendUsers(CancellationToken cancellation) =>
        Bus.PublishAsync(new UpdateRecommendUsersAction(), cancellation);
}
