using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The player's friends as the backend last told them. A request that fails changes nothing.</summary>
public sealed class FriendStore : LazySingleton<FriendStore>, IStore
{
    readonly ReactiveProperty<UserInformationModel?> _userInformation = new();
    readonly ReactiveProperty<SearchFriendModel?> _searchResult = new();
    readonly ReactiveProperty<IReadOnlyList<FriendModel>?> _friends = new(), _friendRequests = new();
    readonly ReactiveProperty<int> _friendCount = new(), _friendRequestCount = new();

    public ReadOnlyReactiveProperty<UserInformationModel?> UserInformation => _userInformation;
    public ReadOnlyReactiveProperty<SearchFriendModel?> SearchResult => _searchResult;
    /// <summary>Null until they have been loaded.</summary>
    public ReadOnlyReactiveProperty<IReadOnlyList<FriendModel>?> Friends => _friends;
    public ReadOnlyReactiveProperty<int> FriendCount => _friendCount;
    /// <inheritdoc cref="Friends"/>
    public ReadOnlyReactiveProperty<IReadOnlyList<FriendModel>?> FriendRequests => _friendRequests;
    public ReadOnlyReactiveProperty<int> FriendRequestCount => _friendRequestCount;
    public Signal<Unit> FriendRequestSent { get; } = new();
    public Signal<Unit> FriendRequestAccepted { get; } = new();
    public Signal<Unit> FriendRequestDenied { get; } = new();
    public Signal<Unit> FriendCanceled { get; } = new();

    static GameApi Api => GameApi.Instance;

    public void RegisterActions(EventBus bus)
    {
        bus.RegisterAsync<FetchFriendListAction>((_, cancellation) => FetchListAsync(cancellation));
        bus.RegisterAsync<FetchFriendRequestsAction>((_, cancellation) => FetchRequestsAsync(cancellation));
        bus.RegisterAsync<FetchUserInformationAction>(OnFetchUserInformationAsync);
        bus.RegisterAsync<SearchFriendAction>(OnSearchAsync);
        bus.RegisterAsync<SendFriendRequestAction>(OnSendAsync);
        bus.RegisterAsync<AcceptFriendRequestAction>(OnAcceptAsync);
        bus.RegisterAsync<DenyFriendRequestAction>(OnDenyAsync);
        bus.RegisterAsync<CancelFriendAction>(OnCancelAsync);
    }

    public async Task FetchListAsync(CancellationToken cancellation)
    {
        var friends = await Api.FetchFriendList(cancellation);
        _friends.Value = friends;
        _friendCount.Value = friends.Count;
    }

    public async Task FetchRequestsAsync(CancellationToken cancellation)
    {
        var requests = await Api.FetchFriendRequests(cancellation);
        _friendRequests.Value = requests;
        _friendRequestCount.Value = requests.Count;
    }

    /// <summary>Reloads the friend requests for the badges. Errors are only logged, because the player hasn't asked for this.</summary>
    public async Task RefreshRequestsAsync()
    {
        try
        {
            await FetchRequestsAsync(CancellationToken.None);
        }
        catch (Exception unknown)
        {
            Log.Warning($"friend requests not loaded: {unknown.Message}");
        }
    }

    async Task OnFetchUserInformationAsync(FetchUserInformationAction action, CancellationToken cancellation) =>
        _userInformation.Value = await Api.FetchUserInformation(cancellation);

    // OnNext, because a repeated search with the same result must be published too.
    async Task OnSearchAsync(SearchFriendAction action, CancellationToken cancellation) =>
        _searchResult.OnNext(await Api.SearchFriend(action.TargetUserId, cancellation));

    async Task OnSendAsync(SendFriendRequestAction action, CancellationToken cancellation)
    {
        await Api.SendFriendRequest(action.TargetUserId, cancellation);
        FriendRequestSent.Publish();
    }

    async Task OnAcceptAsync(AcceptFriendRequestAction action, CancellationToken cancellation)
    {
        await Api.AcceptFriendRequest(action.TargetUserId, cancellation);
        FriendRequestAccepted.Publish();
    }

    async Task OnDenyAsync(DenyFriendRequestAction action, CancellationToken cancellation)
    {
        await Api.DenyFriendRequest(action.TargetUserId, cancellation);
        FriendRequestDenied.Publish();
    }

    async Task OnCancelAsync(CancelFriendAction action, CancellationToken cancellation)
    {
        await Api.CancelFriend(action.TargetUserId, cancellation);
        FriendCanceled.Publish();
    }
}
