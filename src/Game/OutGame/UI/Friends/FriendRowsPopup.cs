using Ostra.Stores;

namespace Ostra.OutGame.UI;

/// <summary>A list of other players, with the one who played last on top. It is fetched again each time.</summary>
public abstract class FriendRowsPopup : ClosePopup
{
    Text _friendCountText = null!;
    Node _noItemText = null!;
    FriendListController _controller = null!;

    protected abstract FriendPopupMode RowMode { get; }
    protected abstract Observable<IReadOnlyList<FriendModel>?> Players { get; }
    protected abstract Task RefreshAsync(CancellationToken cancellation);

    public void Setup()
    {
        _friendCountText.Value = "";
        // The current values can be outdated, so they are skipped.
        Players.Skip(1).WhereNotNull().Subscribe(ShowList).AddTo(this);
        FriendStore.Instance.UserInformation.Skip(1).WhereNotNull()
            .Subscribe(player => _friendCountText.Value = $"{player.FriendCount}/{player.FriendCountMax}").AddTo(this);
        Setup(useDefaultButtonSE: true);
        Node.Run(LoadAsync);
    }

    async Task LoadAsync()
    {
        try
        {
            await RefreshAsync(Node.Life);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            await FriendConfirmPopup.ShowFriendExceptionPopup(failure);
            Hide();
        }
    }

    void ShowList(IReadOnlyList<FriendModel> players)
    {
        var rows = players.Select(player => new FriendRowDto(player.Nickname, TimeUtility.SecondsSince(player.LastLoginAt),
            player.DisplayableFriendId, player.Thumbnail,
            player.Level, player.Title, player.DeckPower, player.HighestDeckPower, RowMode));
        _controller.Open(rows.OrderBy(row => row.SecondsSinceLogin));
        _noItemText.Active = players.Count == 0;
    }
}

public sealed class FriendListPopup : FriendRowsPopup
{
    protected override FriendPopupMode RowMode => FriendPopupMode.Friend;
    protected override Observable<IReadOnlyList<FriendModel>?> Players => FriendStore.Instance.Friends;
    protected override Task RefreshAsync(CancellationToken cancellation) => FriendActions.RefreshFriendListAsync(cancellation);
}

/// <summary>Players who have sent a friend request.</summary>
public sealed class FriendRequestListPopup : FriendRowsPopup
{
    protected override FriendPopupMode RowMode => FriendPopupMode.FriendRequest;
    protected override Observable<IReadOnlyList<FriendModel>?> Players => FriendStore.Instance.FriendRequests;
    protected override Task RefreshAsync(CancellationToken cancellation) => FriendActions.RefreshFriendRequestsAsync(cancellation);
}
