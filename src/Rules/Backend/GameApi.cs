using System.Globalization;
using System.Text.RegularExpressions;
using Kestrune;
using Shared.Utility;

namespace Ostra;

/// <summary>
/// Calls the backend, with a method for each operation. During a guarded call the busy indicator is shown, and exceptions
/// go to the error handler before they reach the caller. Also holds the balances that the backend has last sent.
/// </summary>
public sealed partial class GameApi : Singleton<GameApi>
{
    static readonly TimeSpan LoginRetryDelay = TimeSpan.FromSeconds(1);
    readonly ReactiveProperty<int> _paidCoin = new(), _freeCoin = new();
    readonly Dictionary<string, int> _reportedAmounts = [];
    int _balanceUpdates;   // the number of balances received so far
    KestruneClientConfig? _settings;
    IApiErrorHandler? _errorHandler;
    ILoadingScreen? _loadingScreen;

    public ReadOnlyReactiveProperty<int> PaidCoin => _paidCoin;
    public ReadOnlyReactiveProperty<int> FreeCoin => _freeCoin;

    /// <summary>By ticket id.</summary>
    public ObservableDictionary<int, int> TicketCounts { get; } = new();

    public void Setup(KestruneClientConfig settings, IApiErrorHandler? errorHandler, ILoadingScreen? loadingScreen)
    {
        _settings = settings;
        _errorHandler = errorHandler;
        _loadingScreen = loadingScreen;
    }

    /// <param name="getTask">Starts the request; called when the indicator is up.</param>
    public async Task<T> CallGuardedAsync<T>(Func<Task<T>> getTask, CancellationToken cancellation)
    {
        // Do this even if a loading screen is visible: that one may be hidden before this call has ended.
        if (_loadingScreen is not null) await _loadingScreen.ShowAsync(LoadingScreenKind.Indicator, cancellation);
        try
        {
            return await getTask();
        }
        catch (Exception failure) when (cancellation.IsCancellationRequested)
        {
            // The caller has cancelled, so the player needn't hear of the failure.
            throw new OperationCanceledException(failure.Message, failure, cancellation);
        }
        catch (Exception failure) when (_errorHandler is not null)
        {
            await _errorHandler.HandleAsync(failure);
            throw;
        }
        finally
        {
            // Not the caller's token: the indicator must be hidden even if the call was cancelled.
            if (_loadingScreen is not null) await _loadingScreen.HideAsync(CancellationToken.None, LoadingScreenKind.Indicator);
        }
    }

    // Account

    /// <summary>Logs in with the stored credentials; without any, registers first and stores the new ones.</summary>
    public async Task RegisterOrLoginServer(CancellationToken cancellation = default)
    {
        var settings = _settings ?? throw new InvalidOperationException("the backend has not been set up");
        var credentials = await KestruneClient.Setup(settings, AccountAPI.GetUserId(), AccountAPI.GetLoginToken(), cancellation);
        AccountAPI.SetCredentials(credentials.KestruneUserId, credentials.LoginToken);
    }

    /// <summary>Retries the login until it succeeds. After each failure it waits for the handler.</summary>
    /// <exception cref="BackendErrorException">The backend refuses this account, so that trying again is useless.</exception>
    public async Task<UserInformationModel> LoginWithRetryAsync(IApiErrorHandler handler, CancellationToken cancellation = default)
    {
        while (true)
        {
            cancellation.ThrowIfCancellationRequested();
            try
            {
                await RegisterOrLoginServer(CancellationToken.None);
                return await ReadAccountAsync(CancellationToken.None);
            }
            catch (KestruneException refused) when (refused.ErrorType == ErrorType.LoginTokenError)
            {
                throw AccountRefused(refused);
            }
            catch (Exception failure)
            {
                await handler.HandleAsync(failure);
                await Task.Delay(LoginRetryDelay, cancellation);
            }
        }
    }

    /// <summary>
    /// Returns what to tell a player whose account is refused. If a password for moving it was created here, it has most likely moved to another device.
    /// </summary>
    internal static BackendErrorException AccountRefused(KestruneException refused)
    {
        if (DataMigrationAPI.GetPassword() != "")
            return new(ErrorPopupTexts.MigrationFinishedTitle, ErrorPopupTexts.MigrationFinishedDescription, FollowUpAction.ApplicationQuit, refused);
        return new(LocalizedText.Get("account-refused-popup-title"),
            LocalizedText.Format("account-refused-popup-content", ErrorCodes.CodeOf(refused)), FollowUpAction.GotoTitle, refused);
    }

    public Task<UserInformationModel> FetchUserInformation(CancellationToken cancellation = default) =>
        CallGuardedAsync(() => ReadAccountAsync(cancellation), cancellation);

    public Task<OtherUserInformationModel> FetchOtherUserInformation(string displayableUserId, CancellationToken cancellation = default) => CallGuardedAsync(
        async () =>
            new OtherUserInformationModel(await KestruneClient.FetchOtherUserInformation(new(displayableUserId), cancellation)),
            cancellation);

    public Task<UserInformationModel> UpdateUserInformation(
        string nickname, int maxTotalPower, string thumbnail, int level, int title, int deckPower, int highestDeckPower, int roomPower,
        bool isRoomEdited, int creditAgeLimitType, CancellationToken cancellation = default) => CallGuardedAsync(async () =>
    {
        var balances = _balanceUpdates;
        var answer = await KestruneClient.UpdateUserInformation(
            new(nickname, maxTotalPower, thumbnail, level, title, deckPower, highestDeckPower, roomPower, isRoomEdited,
                creditAgeLimitType), cancellation);
        // If another response has brought balances meanwhile, those in this one may be older, so ignore them.
        return balances == _balanceUpdates ? ApplyBalance(answer) : new(answer);
    }, cancellation);

    public Task UpdateLocale(string localeName, CancellationToken cancellation = default) =>
        CallGuardedAsync(() => KestruneClient.UpdateLocale(new(localeName), cancellation), cancellation);

    public Task SendUserDeleteRequest(string requestType, CancellationToken cancellation = default) =>
        CallGuardedAsync(() => KestruneClient.SendUserDeleteRequest(new(requestType), cancellation), cancellation);

    // Moving to another device. These screens handle each kind of failure themselves, so the calls aren't guarded.

    /// <returns>The id that the player notes down.</returns>
    public async Task<string> PutMigrateDataAsync(CancellationToken cancellation = default) =>
        (await KestruneClient.PutMigrateData(null, cancellation)).MigrationId;

    public async Task<MigrateDataModel> FetchMigrateDataAsync(string migrationId, CancellationToken cancellation = default)
    {
        var answer = await KestruneClient.FetchMigrateData(new(migrationId), cancellation);
        return new(answer.MigrationCount, answer.MigrationPlatformId, answer.MigrationId, answer.MigrationUserSubId);
    }

    public Task DoDataMigrationAsync(string migrationUserSubId, string migrationId, CancellationToken cancellation = default) =>
        KestruneClient.DoDataMigration(new(migrationUserSubId, migrationId), cancellation);

    // Friends

    public Task<IReadOnlyList<FriendModel>> FetchFriendList(CancellationToken cancellation = default) => CallGuardedAsync(
        async () => ToFriendModels((await KestruneClient.FetchFriendList(new(), cancellation)).FriendList), cancellation);

    public Task<IReadOnlyList<FriendModel>> FetchFriendRequests(CancellationToken cancellation = default) => CallGuardedAsync(
        async () => ToFriendModels((await KestruneClient.FetchFriendRequests(new(), cancellation)).FriendList), cancellation);

    public Task<SearchFriendModel> SearchFriend(string displayableUserId, CancellationToken cancellation = default) =>
        CallGuardedAsync(async () =>
    {
        var answer = await KestruneClient.SearchFriend(new(displayableUserId), cancellation);
        return new SearchFriendModel(answer.SearchFriendResult, answer.FriendParamStatus);
    }, cancellation);

    public Task SendFriendRequest(string displayableUserId, CancellationToken cancellation = default) =>
        CallGuardedAsync(() => KestruneClient.FriendRequest(new(displayableUserId), cancellation), cancellation);

    public Task AcceptFriendRequest(string displayableUserId, CancellationToken cancellation = default) =>
        CallGuardedAsync(() => KestruneClient.PermitFriendRequest(new(displayableUserId), cancellation), cancellation);

    public Task DenyFriendRequest(string displayableUserId, CancellationToken cancellation = default) =>
        CallGuardedAsync(() => KestruneClient.RejectFriendRequest(new(displayableUserId), cancellation), cancellation);

    public Task CancelFriend(string displayableUserId, CancellationToken cancellation = default) =>
        CallGuardedAsync(() => KestruneClient.CancelFriend(new(displayableUserId), cancellation), cancellation);

    /// <returns>The displayable id of a player whom the backend recommends for a visit.</returns>
    public Task<string> FetchRecommendUser(CancellationToken cancellation = default) => CallGuardedAsync(
        async () => (await KestruneClient.FetchRecommendUser(new(), cancellation)).DisplayableRecommendUserUserId, cancellation);

    public Task<UserResponse[]> FetchTrendUsers(CancellationToken cancellation = default) => CallGuardedAsync(
        async () => (await KestruneClient.FetchTrendUsers(new(), cancellation)).TrendUsers, cancellation);

    // Likes

    public Task SendLike(string displayableUserId, CancellationToken cancellation = default, RequestIdentity? identity = null) =>
        CallGuardedAsync(() => KestruneClient.SendLike(new(displayableUserId), cancellation, identity), cancellation);

    public Task<(ReceivedLikeStatus Status, LikedUser[] Users)> GetReceivedLikeInformation(CancellationToken cancellation = default) =>
        CallGuardedAsync(async () =>
    {
        var answer = await KestruneClient.GetReceivedLikeInformation(new(), cancellation);
        return (answer.LikeStatus, answer.LikedUsers);
    }, cancellation);

    public Task<ReceivedLikeStatus> ReceiveLikeReward(RequestIdentity identity, CancellationToken cancellation = default) => CallGuardedAsync(
        async () => (await KestruneClient.ReceiveLikeReward(new(), cancellation, identity)).ReceivedLikeStatus, cancellation);

    // Rankings

    public Task RegisterRanking(int eventId, CancellationToken cancellation = default) =>
        CallGuardedAsync(() => KestruneClient.RegisterRanking(new(eventId), cancellation), cancellation);

    public Task SendRankingScore(int eventId, long score, CancellationToken cancellation = default) =>
        CallGuardedAsync(() => KestruneClient.SendRankingScore(new SendRankingScoreRequest(eventId, score), cancellation), cancellation);

    /// <param name="score">Called again for each attempt.</param>
    public Task SendScratchRankingScore(int eventId, Func<long> score, CancellationToken cancellation = default) =>
        CallGuardedAsync(() => KestruneClient.SendRankingScore(new SendScratchRankingScoreRequest(eventId, score), cancellation), cancellation);

    public Task<RankingUserInformationModel> FetchRankingUserInformation(int eventId, CancellationToken cancellation = default) =>
        CallGuardedAsync(async () =>
    {
        var answer = await KestruneClient.FetchRankingUserInformation(new(eventId), cancellation);
        return new RankingUserInformationModel(answer.Rank, answer.Score, answer.RankingUserCount);
    }, cancellation);

    public Task<IReadOnlyList<RankingUserModel>> FetchRankingUserList(int eventId, int rankMin, int rankMax,
        CancellationToken cancellation = default) =>
        CallGuardedAsync(async () =>
            ToRankingModels((await KestruneClient.FetchRankingUserList(new(eventId, rankMin, rankMax), cancellation)).RankingUserList), cancellation);

    public Task<IReadOnlyList<RankingUserModel>> FetchRankingFriendList(int eventId, CancellationToken cancellation = default) =>
        CallGuardedAsync(async () => ToRankingModels((await KestruneClient.FetchRankingFriendList(new(eventId), cancellation)).RankingUserList), cancellation);

    // Grants and currencies

    public Task ReceiveCompensation(int[] compensationIds, CancellationToken cancellation = default) =>
        CallGuardedAsync(() => KestruneClient.ReceiveCompensation(new(compensationIds), cancellation), cancellation);

    public Task<string> FetchOfferWallAddress(CancellationToken cancellation = default) =>
        CallGuardedAsync(async () => (await KestruneClient.FetchOfferWallAddress(cancellation)).Address, cancellation);

    public Task ReceiveOfferWallReward(string[] achievedIds, CancellationToken cancellation = default) =>
        CallGuardedAsync(() => KestruneClient.ReceiveOfferWallReward(new(achievedIds), cancellation), cancellation);

    public Task ReceiveExternalPaymentReward(string[] transactionIds, CancellationToken cancellation = default) =>
        CallGuardedAsync(() => KestruneClient.ReceiveExternalPaymentReward(new(transactionIds), cancellation), cancellation);

    /// <summary>Reports earned free currency and tickets. They are only credited by <see cref="ReceiveFreeCurrency"/>.</summary>
    public Task TrackGetFreeCurrency(
        IReadOnlyList<(string RequestId, int Amount, int ValidateId, int OptionId, string RouteId)> acquired,
        CancellationToken cancellation = default)
    {
        foreach (var currency in acquired) _reportedAmounts[currency.RequestId] = currency.Amount;
        return CallGuardedAsync(() => KestruneClient.TrackGetFreeCurrency(new(acquired), cancellation), cancellation);
    }

    public Task<CurrencyBalanceModel> ReceiveFreeCurrency(IReadOnlyList<string> requestIds, CancellationToken cancellation = default) =>
        CallGuardedAsync(async () => ApplyBalance(await KestruneClient.ReceiveFreeCurrency(new(requestIds), cancellation)), cancellation);

    public Task<CurrencyBalanceModel> TrackConsumeCurrency(
        int paid, int free, int tickets, int ticketId, int validateId, string routeId, int addObjectAmount,
        IEnumerable<(ItemType Type, string Option, int Amount)>? acquireObjects, CancellationToken cancellation = default,
        RequestIdentity? identity = null) => CallGuardedAsync(
        async () => ApplyBalance(await KestruneClient.TrackConsumeCurrency(
            new(paid, free, tickets, ticketId, validateId, routeId, addObjectAmount, ToObjectIds(acquireObjects)), cancellation, identity)),
            cancellation);

    public Task<CurrencyBalanceModel> TrackFreeSpend(
        int validateId, string routeId, int addObjectAmount, IEnumerable<(ItemType Type, string Option, int Amount)>? acquireObjects,
        CancellationToken cancellation = default) => CallGuardedAsync(
        async () =>
            ApplyBalance(await KestruneClient.TrackFreeSpend(new(validateId, routeId, addObjectAmount, ToObjectIds(acquireObjects)), cancellation)),
            cancellation);

    // The log. Not guarded: the error handler itself writes to it.

    public Task SendActionLog(ActionLogType type, string text, CancellationToken cancellation = default) =>
        SendActionLog(type, [text], cancellation);

    public Task SendActionLog(ActionLogType type, IReadOnlyList<string> texts, CancellationToken cancellation = default) => texts.Count == 0
        ? Task.CompletedTask
        : KestruneClient.TrackActionLog(new(WordBorder().Replace(type.ToString(), "_").ToLowerInvariant(), texts), cancellation);

    /// <summary>Returns the amount that was reported under a request id, or null if that wasn't in this run of the game.</summary>
    internal int? ReportedAmount(string requestId) => _reportedAmounts.TryGetValue(requestId, out var amount) ? amount : null;

    async Task<UserInformationModel> ReadAccountAsync(CancellationToken cancellation)
    {
        const int trackingPoint = 0;
        var account = ApplyBalance(await KestruneClient.FetchUserInformation(new(trackingPoint), cancellation));
        var lastSeen = AccountAPI.GetLastLoginAt();
        var wasHere = TimeUtility.IsDate(lastSeen);
        var before = wasHere ? TimeUtility.Parse(lastSeen) : default;
        // Keep the longest absence until it has been used for the login bonus of returning players,
        // even if the account is read again or the game ends before.
        var away = TimeSpan.TryParse(AccountAPI.GetLastLoginInterval(), CultureInfo.InvariantCulture, out var unused) ? unused : default;
        var absence = account.LastLoginAt - before;
        if (absence < away) absence = away;
        var interval = wasHere ? absence.ToString() : "";
        if (wasHere && lastSeen != TimeUtility.FormatDate(account.LastLoginAt))
        {
            AnnounceAPI.MarkReturnedAsNew(before);
            GachaAPI.MarkReturnedAsNew(before);
            ShopItemMasterAPI.MarkReturnedAsNew(before);
        }
        Settings.Set(SettingKeys.TitleDisplayUserId, account.DisplayableUserId);
        // Keep a name that the player has changed, but that hasn't been uploaded yet.
        var name = AccountAPI.GetNickName();
        var isUploaded = StatusAPI.GetIsNoNeedUploadUserData();
        if (name == "" || (isUploaded && account.Nickname != "")) name = account.Nickname;
        AccountAPI.SetProfile(
            account.DisplayableUserId, name, TimeUtility.FormatDate(account.LastLoginAt),
            TimeUtility.FormatDate(account.UserFirstRegisteredAt), account.FriendCount, interval);
        return account;
    }

    UserInformationModel ApplyBalance(UserInformationResponse answer)
    {
        ApplyBalance((IBalanceResponse)answer);
        return new(answer);
    }

    CurrencyBalanceModel ApplyBalance(IBalanceResponse answer)
    {
        var balance = new CurrencyBalanceModel(answer);
        _balanceUpdates++;
        _paidCoin.Value = balance.PaidCurrencyAmount;
        _freeCoin.Value = balance.FreeCurrencyAmount;
        // The response lists all tickets that the player has. Others may be left over from another player.
        foreach (var id in TicketCounts.Keys.Except(balance.Tickets.Select(ticket => ticket.TicketId)).ToList()) TicketCounts[id] = 0;
        foreach (var ticket in balance.Tickets) TicketCounts[ticket.TicketId] = ticket.TicketCount;
        return balance;
    }

    static IReadOnlyList<FriendModel> ToFriendModels(IReadOnlyList<FriendResponse>? friends) =>
        [.. (friends ?? []).Select(friend => new FriendModel(friend))];
    static IReadOnlyList<RankingUserModel> ToRankingModels(RankingUserResponse[] rows) => [.. rows.Select(row => new RankingUserModel(row))];
    static IEnumerable<(string, int)>? ToObjectIds(IEnumerable<(ItemType Type, string Option, int Amount)>? objects) =>
        objects?.Select(item => ($"{item.Type}.{item.Option}", item.Amount));

    [GeneratedRegex("(?<=[a-z])(?=[A-Z])")]
    private static partial Regex WordBorder();
}
