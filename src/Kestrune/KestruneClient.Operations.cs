/*
 * Turns typed requests into backend calls that run inside the current session. Each method hands
 * CallWithSession a lambda, which builds the operation's model around the shared KestruneCall and
 * sends the request with the policy it is given. RetryIfThrow may run that lambda several times,
 * so it must stay repeatable: the policy is new for each attempt, while the call keeps its request
 * id. Before the task completes, CallWithSession checks the user named in the answer and takes
 * over its token if the session is still the same. Setup has to come first, since it supplies the
 * configuration, user id and token.
 */
namespace Kestrune;

/// <summary>The backend's operations, one method each.</summary>
public static partial class KestruneClient
{
    /// <summary>
    /// Without a configuration this throws InvalidOperationException directly, not through the
    /// returned task, because neither this method nor CallWithSession is async.
    /// </summary>
    public static Task<FetchUserInformationResponse> FetchUserInformation(FetchUserInformationRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new FetchUserInformationModel(call).FetchUserInformation(policy, request, cancellationToken));

    /// <summary>
    /// The answer's KestruneUserId must still be the asking player's, not that of the player looked
    /// up. CheckUser compares it with the policy's user and throws otherwise.
    /// </summary>
    public static Task<FetchOtherUserInformationResponse> FetchOtherUserInformation(FetchOtherUserInformationRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new FetchOtherUserInformationModel(call).FetchOtherUserInformation(policy, request, cancellationToken));

    /// <summary>
    /// A token error makes RetryIfThrow log in again and run the lambda once more. The policy is
    /// then rebuilt from the caches, so the repeated update carries the new token under the old
    /// request id.
    /// </summary>
    public static Task<UpdateUserInformationResponse> UpdateUserInformation(UpdateUserInformationRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new UpdateUserInformationModel(call).UpdateUserInformation(policy, request, cancellationToken));

    public static Task<UpdateLocaleResponse> UpdateLocale(UpdateLocaleRequest request, CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new UpdateLocaleModel(call).UpdateLocale(policy, request, cancellationToken));

    /// <summary>
    /// Success leaves the cached user id and login token in place. Call EndSession afterwards, not
    /// before: this request needs the session, and later calls could otherwise renew it.
    /// </summary>
    public static Task<SendUserDeleteRequestResponse> SendUserDeleteRequest(SendUserDeleteRequestRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new SendUserDeleteRequestModel(call).SendUserDeleteRequest(policy, request, cancellationToken));

    /// <summary>
    /// A null request is replaced by the default one here, so the model receives an object either
    /// way.
    /// </summary>
    public static Task<PutMigrateDataResponse> PutMigrateData(PutMigrateDataRequest? request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new PutMigrateDataModel(call).PutMigrateData(policy, request ?? PutMigrateDataRequest.Default, cancellationToken));

    /// <summary>
    /// Reads migration data without switching players: mayChangeUser stays false, so an answer that
    /// names another user is rejected and the session remains as it was.
    /// </summary>
    public static Task<FetchMigrateDataResponse> FetchMigrateData(FetchMigrateDataRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new FetchMigrateDataModel(call).FetchMigrateData(policy, request, cancellationToken));

    /// <summary>The only operation whose answer may name another user than the one who asked.</summary>
    public static Task<DoDataMigrationResponse> DoDataMigration(DoDataMigrationRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new DoDataMigrationModel(call).DoDataMigration(policy, request, cancellationToken), mayChangeUser: true);

    /// <summary>
    /// Reading also replaces the session token. If two calls overlap in one session, the answer
    /// that arrives last decides which token is kept.
    /// </summary>
    public static Task<FetchFriendListResponse> FetchFriendList(FetchFriendListRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new FetchFriendListModel(call).FetchFriendList(policy, request, cancellationToken));

    public static Task<FetchFriendRequestsResponse> FetchFriendRequests(FetchFriendRequestsRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new FetchFriendRequestsModel(call).FetchFriendRequests(policy, request, cancellationToken));

    /// <summary>
    /// After a TransportException the same request id is sent again, so the backend can recognise
    /// the repeat. With MaxRetryCount 2 there are at most three attempts: the counter goes 2, 1, 0,
    /// and the next failure is thrown.
    /// </summary>
    public static Task<FriendRequestResponse> FriendRequest(FriendRequestRequest request, CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new FriendRequestModel(call).FriendRequest(policy, request, cancellationToken));

    /// <summary>
    /// A refusal is thrown at once, without a retry, and its request id is not remembered, because
    /// the backend has changed nothing.
    /// </summary>
    public static Task<PermitFriendRequestResponse> PermitFriendRequest(PermitFriendRequestRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new PermitFriendRequestModel(call).PermitFriendRequest(policy, request, cancellationToken));

    /// <summary>
    /// Cancelling the token does not prove that the rejection failed. The request id is remembered,
    /// so calling again with the same content repeats the earlier request instead of starting a new
    /// one.
    /// </summary>
    public static Task<RejectFriendRequestResponse> RejectFriendRequest(RejectFriendRequestRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new RejectFriendRequestModel(call).RejectFriendRequest(policy, request, cancellationToken));

    public static Task<CancelFriendResponse> CancelFriend(CancelFriendRequest request, CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new CancelFriendModel(call).CancelFriend(policy, request, cancellationToken));

    public static Task<SearchFriendResponse> SearchFriend(SearchFriendRequest request, CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new SearchFriendModel(call).SearchFriend(policy, request, cancellationToken));

    /// <summary>
    /// An internal server error is not retried, unlike a token error or a lost connection, and
    /// reaches the caller after the first answer.
    /// </summary>
    public static Task<FetchRecommendUserResponse> FetchRecommendUser(FetchRecommendUserRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new FetchRecommendUserModel(call).FetchRecommendUser(policy, request, cancellationToken));

    public static Task<FetchTrendUsersResponse> FetchTrendUsers(FetchTrendUsersRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new FetchTrendUsersModel(call).FetchTrendUsers(policy, request, cancellationToken));

    /// <summary>
    /// Without an identity, a second like with equal content gets a new id if the first was
    /// answered, but the old id if it was not. Pass an identity to decide this yourself; the id is
    /// then not remembered here.
    /// </summary>
    public static Task<SendLikeResponse> SendLike(SendLikeRequest request, CancellationToken cancellationToken = default,
        RequestIdentity? identity = null) =>
        CallWithSession((call, policy) => new SendLikeModel(call).SendLike(policy, request, cancellationToken), identity: identity);

    public static Task<GetReceivedLikeInformationResponse> GetReceivedLikeInformation(GetReceivedLikeInformationRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new GetReceivedLikeInformationModel(call).GetReceivedLikeInformation(policy, request, cancellationToken));

    /// <param name="identity">Set it if the backend must recognise this gift even after a restart of the game.</param>
    public static Task<ReceiveLikeRewardResponse> ReceiveLikeReward(
        ReceiveLikeRewardRequest request, CancellationToken cancellationToken = default, RequestIdentity? identity = null) =>
        CallWithSession((call, policy) => new ReceiveLikeRewardModel(call).ReceiveLikeReward(policy, request, cancellationToken), identity: identity);

    public static Task<RegisterRankingResponse> RegisterRanking(RegisterRankingRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new RegisterRankingModel(call).RegisterRanking(policy, request, cancellationToken));

    public static Task<SendRankingScoreResponse> SendRankingScore(ISendRankingScoreRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new SendRankingScoreModel(call).SendRankingScore(policy, request, cancellationToken));

    public static Task<FetchRankingUserInformationResponse> FetchRankingUserInformation(FetchRankingUserInformationRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new FetchRankingUserInformationModel(call).FetchRankingUserInformation(policy, request, cancellationToken));

    /// <summary>
    /// If several lists are refused over one expired token, the first renewal serves them all. A
    /// call refused later sees that the cached token has changed and skips the login.
    /// </summary>
    public static Task<FetchRankingUserListResponse> FetchRankingUserList(FetchRankingUserListRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new FetchRankingUserListModel(call).FetchRankingUserList(policy, request, cancellationToken));

    public static Task<FetchRankingFriendListResponse> FetchRankingFriendList(FetchRankingFriendListRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new FetchRankingFriendListModel(call).FetchRankingFriendList(policy, request, cancellationToken));

    public static Task<ReceiveCompensationResponse> ReceiveCompensation(ReceiveCompensationRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new ReceiveCompensationModel(call).ReceiveCompensation(policy, request, cancellationToken));

    /// <summary>
    /// Each attempt builds a new empty request, but the id stays the same because KestruneCall sets
    /// it only once.
    /// </summary>
    public static Task<FetchOfferWallAddressResponse> FetchOfferWallAddress(CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new FetchOfferWallAddressModel(call).FetchOfferWallAddress(policy, new(), cancellationToken));

    public static Task<ReceiveOfferWallRewardResponse> ReceiveOfferWallReward(ReceiveOfferWallRewardRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new ReceiveOfferWallRewardModel(call).ReceiveOfferWallReward(policy, request, cancellationToken));

    /// <summary>
    /// Once the retries are used up, the last failure is thrown as it is, so callers must expect
    /// TransportException as well as KestruneException.
    /// </summary>
    public static Task<ReceiveExternalPaymentRewardResponse> ReceiveExternalPaymentReward(ReceiveExternalPaymentRewardRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new ReceiveExternalPaymentRewardModel(call).ReceiveExternalPaymentReward(policy, request, cancellationToken));

    /// <summary>
    /// An unexpected exception with retries left becomes a KestruneUnknownException. Its IsRefusal
    /// is false, so the currency may have been granted already.
    /// </summary>
    public static Task<ReceiveFreeCurrencyResponse> ReceiveFreeCurrency(ReceiveFreeCurrencyRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new ReceiveFreeCurrencyModel(call).ReceiveFreeCurrency(policy, request, cancellationToken));

    /// <param name="identity">Set it if the backend must recognise this payment even after a restart of the game.</param>
    public static Task<TrackConsumeCurrencyResponse> TrackConsumeCurrency(
        TrackConsumeCurrencyRequest request, CancellationToken cancellationToken = default, RequestIdentity? identity = null) =>
        CallWithSession((call, policy) => new TrackConsumeCurrencyModel(call).TrackConsumeCurrency(policy, request, cancellationToken), identity: identity);

    /// <summary>
    /// Has no identity parameter, so a repeated spend can keep its earlier id only if the content
    /// is the same.
    /// </summary>
    public static Task<TrackFreeSpendResponse> TrackFreeSpend(TrackFreeSpendRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new TrackFreeSpendModel(call).TrackFreeSpend(policy, request, cancellationToken));

    public static Task<TrackGetFreeCurrencyResponse> TrackGetFreeCurrency(TrackGetFreeCurrencyRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new TrackGetFreeCurrencyModel(call).TrackGetFreeCurrency(policy, request, cancellationToken));

    /// <summary>
    /// A log answer may arrive after another login. If the call began at session count 2 and the
    /// count is now 3, its token is dropped, but the response is still returned.
    /// </summary>
    public static Task<TrackActionLogResponse> TrackActionLog(TrackActionLogRequest request,
        CancellationToken cancellationToken = default) =>
        CallWithSession((call, policy) => new TrackActionLogModel(call).TrackActionLog(policy, request, cancellationToken));
}
