using Kestrune;
using Shared.Utility;

namespace Ostra.Stores;

/// <param name="LikedUsers">The players who liked this player's hideout.</param>
public sealed record ReceivedLikeInformation(IReadOnlyList<SocialUser> LikedUsers, ReceivedLikeStatus Status);

/// <param name="Grade">Determines how the gift is presented.</param>
public sealed record SocialGift(GiftItemDto Reward, RewardGrade Grade, int EntryId);

/// <summary>
/// Handles what players see of each other's hideouts: likes and the gifts for them, suggestions whom to visit, and the score of the player's own hideout.
/// </summary>
public sealed class HideoutSocialStore : LazySingleton<HideoutSocialStore>, IStore
{
    readonly ReactiveProperty<IReadOnlyList<SocialUser>?> _friendUsers = new(), _trendUsers = new();
    readonly ReactiveProperty<string?> _recommendUser = new();
    readonly ReactiveProperty<ReceivedLikeInformation?> _receivedLikeInformation = new();
    readonly ReactiveProperty<LikeRewardState?> _likeRewardState = new();
    readonly ReactiveProperty<SocialGift?> _socialGift = new();
    readonly ReactiveProperty<int> _layoutScore = new();

    public ReadOnlyReactiveProperty<IReadOnlyList<SocialUser>?> FriendUsers => _friendUsers;
    public ReadOnlyReactiveProperty<IReadOnlyList<SocialUser>?> TrendUsers => _trendUsers;
    /// <summary>The id of a player whose hideout is recommended.</summary>
    public ReadOnlyReactiveProperty<string?> RecommendUser => _recommendUser;
    public ReadOnlyReactiveProperty<ReceivedLikeInformation?> ReceivedLikeInformation => _receivedLikeInformation;
    public ReadOnlyReactiveProperty<LikeRewardState?> LikeRewardState => _likeRewardState;
    /// <summary>The gift that was drawn last. Null while there are no gifts.</summary>
    public ReadOnlyReactiveProperty<SocialGift?> SocialGift => _socialGift;
    /// <summary>The score of the hideout as it was last saved.</summary>
    public ReadOnlyReactiveProperty<int> LayoutScore => _layoutScore;
    public bool IsFriendUserStatusLoaded { get; private set; }

    static GameApi Api => GameApi.Instance;

    public void RegisterActions(EventBus bus)
    {
        // HideoutCoreStore has to save the layout before it can be published.
        var room = HideoutCoreStore.Instance;
        room.RegisterActions(bus);
        bus.Register<InitializeHideoutAction>(_ => IsFriendUserStatusLoaded = false);
        bus.RegisterAsync<UpdateReceivedLikeInformationAction>(OnUpdateLikesAsync);
        bus.RegisterAsync<SendLikeAction>(OnSendLikeAsync);
        bus.Register<PrepareSocialGiftAction>(OnPrepareGift);
        bus.RegisterAsync<IncrementReceivedSocialGiftCountAction>(OnCountGiftAsync);
        bus.RegisterAsync<UpdateTrendAndFriendUserStatusAction>(OnUpdateUsersAsync);
        bus.Register<ClearFriendUserStatusAction>(_ => IsFriendUserStatusLoaded = false);
        // Players can make and end friendships in the profiles that open from a hideout. The lists of users are outdated then.
        bus.RegisterAsync<AcceptFriendRequestAction>((_, _) => ForgetUsersAsync());
        bus.RegisterAsync<CancelFriendAction>((_, _) => ForgetUsersAsync());
        bus.RegisterAsync<UpdateRecommendUsersAction>(OnRecommendAsync);
        bus.RegisterAsync<RefreshHideoutScoreAction>(OnRefreshScoreAsync);
        bus.RegisterAsync<SaveLayoutAction>(OnSaveLayoutAsync, [room.SaveLayoutHandlerId]);
    }

    Task ForgetUsersAsync()
    {
        IsFriendUserStatusLoaded = false;
        return Task.CompletedTask;
    }

    async Task OnUpdateLikesAsync(UpdateReceivedLikeInformationAction action, CancellationToken cancellation)
    {
        var information = await FetchReceivedLikeInformation(cancellation);
        ApplyLikeStatus(information.Status);
        _receivedLikeInformation.OnNext(information);
    }

    public static Task<ReceivedLikeInformation> FetchReceivedLikeInformation(CancellationToken cancellation) => Guard(12007,
        "get-received-like-information", async () =>
    {
        var (status, users) = await Api.GetReceivedLikeInformation(cancellation);
        // The same player can send a like every day.
        return new ReceivedLikeInformation([.. users.Select(like => new SocialUser(like.User)).DistinctBy(user => user.UserId)], status);
    });

    public void ApplyLikeStatus(ReceivedLikeStatus status) => _likeRewardState.OnNext(LikeRewardChecker.Compute(status));

    static async Task OnSendLikeAsync(SendLikeAction action, CancellationToken cancellation)
    {
        try
        {
            ExceptionSimulation.SimulateHideout(12003, FollowUpAction.Through);
            await SendLikeAsync(action.TargetUserId, action.Request, isRecall: false, cancellation);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            throw new SendLikeException(action.TargetUserId, failure);
        }
    }

    /// <param name="isRecall">Whether this only asks if the like was sent before, without sending it.</param>
    internal static Task SendLikeAsync(string targetUserId, PlayerPaymentRecord request, bool isRecall, CancellationToken cancellation) =>
        CloseIfRefused(request, async () =>
    {
        await Api.SendLike(targetUserId, cancellation, new(request.RequestId, isRecall));
        return Unit.Default;
    });

    static async Task<T> CloseIfRefused<T>(PlayerPaymentRecord payment, Func<Task<T>> request)
    {
        try
        {
            return await request();
        }
        catch (BackendErrorException refused) when (refused.IsRefused)
        {
            PendingPaymentAPI.Close(payment);
            throw;
        }
    }

    void OnPrepareGift(PrepareSocialGiftAction action)
    {
        _socialGift.Value = PendingPaymentAPI.GetAll().Select(FindGift).FirstOrDefault(begun => begun is not null);
        if (_socialGift.Value is not null || HideoutSocialLotteryAPI.GetCurrentLottery() is not { ItemPoolSetId: var pool }) return;
        var drawn = WeightedPick.PickOne(HideoutSocialLotteryAPI.GetLotteryItemPool(pool), entry => entry.Weight);
        if (drawn is not null) _socialGift.Value = GiftOf(pool, drawn);
    }

    /// <summary>Returns the gift that this request is for. Null if it is for something else, or if the gift is no longer offered.</summary>
    internal static SocialGift? FindGift(PlayerPaymentRecord payment)
    {
        if (PaymentPurpose.Of(payment).LikeGift?.Ids is not [var pool, var entry]) return null;
        var gift = HideoutSocialLotteryAPI.GetLotteryItemPool(pool).Find(drawn => drawn.TargetId == entry);
        return gift is null ? null : GiftOf(pool, gift);
    }

    static SocialGift GiftOf(int pool, GradedRewardDto drawn)
    {
        var item = drawn.Item;
        var entry = drawn.TargetId;
        return new(new(item, new(RewardRoute.HideoutSocialGift, [pool, entry]),
            CommonTexts.GetText("social_gift_presentbox_description",
                LocalizedText.Get("hideout-social-store-reward-description-default-value")), drawn.ServerValidateId,
            RewardKeyFactory.ForHideoutSocialGift(pool, entry, item)),
            drawn.Grade, entry);
    }

    async Task OnCountGiftAsync(IncrementReceivedSocialGiftCountAction action, CancellationToken cancellation) =>
        ApplyLikeStatus(await Guard(12006, "increment-received-social-gift-count-action", () => CountGiftAsync(action.Payment, isRecall: false, cancellation)));

    /// <param name="isRecall">Whether this only asks if the gift was counted before, without counting it.</param>
    internal static Task<ReceivedLikeStatus> CountGiftAsync(PlayerPaymentRecord payment, bool isRecall, CancellationToken cancellation) =>
        CloseIfRefused(payment, () => Api.ReceiveLikeReward(new(payment.RequestId, isRecall), cancellation));

    async Task OnUpdateUsersAsync(UpdateTrendAndFriendUserStatusAction action, CancellationToken cancellation)
    {
        _friendUsers.OnNext([.. action.Friends.Select(friend => new SocialUser(friend))]);
        var trend = await Guard(12004, "update-trend-and-friend-user-status", () => Api.FetchTrendUsers(cancellation));
        _trendUsers.OnNext([.. trend.Select(user => new SocialUser(user))]);
        IsFriendUserStatusLoaded = true;
    }

    async Task OnRecommendAsync(UpdateRecommendUsersAction action, CancellationToken cancellation) =>
        _recommendUser.OnNext(await Guard(12005, "update-recommend-users", () => Api.FetchRecommendUser(cancellation)));

    /// <summary>
    /// After each save, updates the score, and publishes the layout if other players see this location.
    /// If that fails, the next save makes up for it: on the player's device, everything is saved.
    /// </summary>
    async Task OnSaveLayoutAsync(SaveLayoutAction action, CancellationToken cancellation)
    {
        var store = HideoutServices.Store;
        if (store.SavedLayout.CurrentValue is not { } layout) return;
        var status = store.GetLocationStatus();
        CountScore(layout, status.HomeLocationId);
        if (status.HomeLocationId != status.PublishedLocationId) return;
        try
        {
            await HideoutLocationService.PublishLocationAsync(status.HomeLocationId, cancellation);
        }
        catch (HideoutLocationException failure)
        {
            Log.Warning($"the layout was not published, other players still see the previous one: {failure.Message}");
        }
    }

    void CountScore(LayoutSet layout, int home)
    {
        var score = LayoutScoreCalculator.FromMaster().Calculate(layout, HideoutServices.Store.GetTriggersOf);
        HideoutLocationService.SetLayoutScore(home, score);
        _layoutScore.Value = score + LayoutScoreCalculator.CalculateBoost(HideoutLayoutDocument.Of(layout));
    }

    /// <summary>
    /// Updates the score that other players see. It can change although the player has moved nothing, since
    /// boosts for some couriers begin and end. The published hideout may be another one than the home.
    /// </summary>
    async Task OnRefreshScoreAsync(RefreshHideoutScoreAction action, CancellationToken cancellation)
    {
        if (HideoutServices.Store is not { LoadedLayout.CurrentValue: { } layout } store) return;
        CountScore(layout, store.GetLocationStatus().HomeLocationId);
        if (HideoutLocationService.GetSelectableLocations().Find(location => location.IsPublished) is not { } open) return;
        var score = HideoutLocationService.ScoreOf(open);
        if (score != StatusAPI.GetHideoutLayoutScore()) await UserProfileActions.UpdateScoreAsync(score, cancellation);
    }

    static async Task<T> Guard<T>(int code, string step, Func<Task<T>> request)
    {
        try
        {
            ExceptionSimulation.SimulateHideout(code, FollowUpAction.Through);
            return await request();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            throw new SocialException(code, step, failure);
        }
    }
}
