using Shared.Utility;

namespace Ostra.Stores;

// The user ids are the public ones, which players show to others.

public sealed record FetchFriendListAction : IAsyncAction;
/// <summary>Asks who wants to be the player's friend.</summary>
public sealed record FetchFriendRequestsAction : IAsyncAction;
public sealed record FetchUserInformationAction : IAsyncAction;
public sealed record SearchFriendAction(string TargetUserId) : IAsyncAction;
public sealed record SendFriendRequestAction(string TargetUserId) : IAsyncAction;
public sealed record AcceptFriendRequestAction(string TargetUserId) : IAsyncAction;
public sealed record DenyFriendRequestAction(string TargetUserId) : IAsyncAction;
public sealed record CancelFriendAction(string TargetUserId) : IAsyncAction;

/// <summary>The requests of the friend screens. Exceptions are passed on to the screen.</summary>
public static class FriendActions
{
    static EventBus Bus => EventBus.Instance;

    public static Task SearchFriendAsync(string displayableUserId, CancellationToken cancellation) =>
        Bus.PublishAsync(new SearchFriendAction(displayableUserId), cancellation);
    public static Task FetchFriendListAsync(CancellationToken cancellation) => Bus.PublishAsync(new FetchFriendListAction(), cancellation);
    public static Task FetchFriendRequestsAsync(CancellationToken cancellation) =>
        Bus.PublishAsync(new FetchFriendRequestsAction(), cancellation);
    public static Task SendFriendRequestAsync(string displayableUserId, CancellationToken cancellation) =>
        Bus.PublishAsync(new SendFriendRequestAction(displayableUserId), cancellation);
    public static Task CancelFriendAsync(string displayableUserId, CancellationToken cancellation) =>
        Bus.PublishAsync(new CancelFriendAction(displayableUserId), cancellation);
    public static Task AcceptFriendRequestAsync(string displayableUserId, CancellationToken cancellation) =>
        Bus.PublishAsync(new AcceptFriendRequestAction(displayableUserId), cancellation);
    public static Task DenyFriendRequestAsync(string displayableUserId, CancellationToken cancellation) =>
        Bus.PublishAsync(new DenyFriendRequestAction(displayableUserId), cancellation);

    /// <summary>Reloads the list, and the player's own information, which contains the number of friends.</summary>
    public static async Task RefreshFriendListAsync(CancellationToken cancellation)
    {
        await FetchFriendListAsync(cancellation);
        await Bus.PublishAsync(new FetchUserInformationAction(), cancellation);
    }

    /// <inheritdoc cref="RefreshFriendListAsync"/>
    public static async Task RefreshFriendRequestsAsync(CancellationToken cancellation)
    {
        await FetchFriendRequestsAsync(cancellation);
        await Bus.PublishAsync(new FetchUserInformationAction(), cancellation);
    }
}
