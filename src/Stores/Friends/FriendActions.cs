using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Asks who wants to be the player's friend.</summary>
public sealed record FetchFriendRequestsAction : IAsyncAction;
