using Shared.Utility;

namespace Ostra.Stores;

// Players are named by the id that they show to others.

public sealed record FetchFriendListAction : IAsyncAction;
/// <summary>Asks who wants to be the player's friend.</summary>
public sealed record FetchFriendRequestsAction : IAsyncAction;
public sealed record FetchUserInformationAction : IAsyncAction;
public sealed record SearchFriendAction(string TargetUserId) : IAsyncAction;
public sealed record SendFriendRequestAction(string TargetUserId) : IAsyncAction;
public sealed record AcceptFriendRequestAction(string TargetUserId) : IAsyncAction;
public sealed record DenyFriendRequestAction(string TargetUserId) : IAsyncAction;
public sealed record CancelFriendAction(string TargetUserId) : IAsyncAction;
