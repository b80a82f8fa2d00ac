using Shared.Utility;

namespace Ostra.Stores;

public sealed record UpdateReceivedLikeInformationAction : IAsyncAction;
/// <param name="Request">Stands for the like until it is counted.</param>
public sealed record SendLikeAction(string TargetUserId, PlayerPaymentRecord Request) : IAsyncAction;
/// <summary>Draws the gift that the player is about to get.</summary>
public sealed record PrepareSocialGiftAction;
/// <param name="Payment">Stands for the gift until the player has it.</param>
public sealed record IncrementReceivedSocialGiftCountAction(PlayerPaymentRecord Payment) : IAsyncAction;
public sealed record UpdateTrendAndFriendUserStatusAction(IReadOnlyList<FriendModel> Friends) : IAsyncAction;
public sealed record ClearFriendUserStatusAction;
public sealed record UpdateRecommendUsersAction : IAsyncAction;
public sealed record RefreshHideoutScoreAction : IAsyncAction;

/// <summary>
/// Likes, gifts and visits. Whatever fails reaches the view that asked. What missions count is noted before the backend is asked and
/// counted together with its answer: when that gets lost, the next visit home makes up for it.
/// </summary>
public static class SocialActions
{
    static EventBus Bus => EventBus.Instance;
    static HideoutSocialStore Store => HideoutSocialStore.Instance;

    public static async Task UpdateReceivedLikeInformation(CancellationToken cancellation)
    {
        await Bus.PublishAsync(new UpdateReceivedLikeInformationAction(), cancellation);
        // All there have ever been.
        PlayerMissionAPI.RaiseProgressTo(MissionKeys.GoodReceived, Store.LikeRewardState.CurrentValue?.Status.LikeCountUntilNow ?? 0);
    }

    public static async Task SendLike(string targetUserId, CancellationToken cancellation)
    {
        var like = PaymentAPI.Open(HideoutSocialStore.LikePurposeOf(targetUserId));
        await Bus.PublishAsync(new SendLikeAction(targetUserId, like), cancellation);
        CountLike(like);
        // The lists show it when they are opened next.
        ClearFriendUserStatus();
    }

    static void CountLike(PlayerPaymentRecord like) => RecordStore.Instance.InTransaction(() =>
    {
        if (like.IsSettled) return;
        PaymentAPI.Settle(like);
        PlayerMissionAPI.AddProgressByKey(MissionKeys.GoodSent);
    });

    /// <summary>
    /// The gift that likes have earned. It is noted before the backend counts it: whatever breaks off in between, the next try or the
    /// next visit home brings it, once.
    /// </summary>
    /// <returns>None when there are no gifts at the moment.</returns>
    public static async Task<SocialGift?> ReceiveSocialGift(CancellationToken cancellation)
    {
        if (Prepare() is not { } gift) return null;
        var payment = PaymentAPI.Open(HideoutSocialStore.PurposeOf(gift));
        await Bus.PublishAsync(new IncrementReceivedSocialGiftCountAction(payment), cancellation);
        Give(gift, payment);
        HideoutRewardActions.RefreshBadge();
        return gift;
    }

    /// <summary>
    /// Makes up for a like or a gift that was counted, but whose answer never came. None when something else was asked for.
    /// </summary>
    internal static Task? RecallAsync(PlayerPaymentRecord payment) =>
        HideoutSocialStore.FindLikedUser(payment) is { } user ? RecallAsync(payment, user)
        : HideoutSocialStore.FindGift(payment) is { } gift ? RecallAsync(payment, gift) : null;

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
        if (payment.IsSettled) return;
        PaymentAPI.Settle(payment);
        RewardReceiveActions.ReceiveRewards(gift.Reward);
        PlayerMissionAPI.AddProgressByKey(MissionKeys.PresentReceived);
    });

    /// <summary>Another one, for a film. It needs no backend: the player has it when the film has ended.</summary>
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

    /// <summary>Once for each time that the hideout opens, unless <see cref="ClearFriendUserStatus"/> asks for it anew.</summary>
    public static async Task UpdateTrendAndFriendUserStatus(CancellationToken cancellation)
    {
        if (Store.IsFriendUserStatusLoaded) return;
        await FriendActions.RefreshFriendListAsync(cancellation);
        await Bus.PublishAsync(new UpdateTrendAndFriendUserStatusAction(FriendStore.Instance.Friends.CurrentValue ?? []), cancellation);
    }

    /// <summary>The player comes home: visitors may come for somebody else than at the last time.</summary>
    public static Task RefreshHideoutScore(CancellationToken cancellation) =>
        Bus.PublishAsync(new RefreshHideoutScoreAction(), cancellation);

    public static void ClearFriendUserStatus() => Bus.Publish(new ClearFriendUserStatusAction());
    public static Task UpdateRecommendUsers(CancellationToken cancellation) =>
        Bus.PublishAsync(new UpdateRecommendUsersAction(), cancellation);
}
