/*
 * Fetches the friend requests waiting for the player whose session the policy holds. Post sends
 * the decorator that FetchFriendRequests creates; Fill adds the session values and nothing else,
 * and Read builds the records from the answer.
 */
namespace Kestrune;

/// <summary>Reads the open friend requests that other players have sent.</summary>
public sealed record FetchFriendRequestsRequest;

/// <param name="FriendList">Null if the backend sent no list.</param>
public sealed record FetchFriendRequestsResponse(
    string KestruneUserId, string Token, IReadOnlyList<FriendResponse>? FriendList) : ISessionResponse;

public sealed class FetchFriendRequestsPolicyBaseDomainDecorator(FetchFriendRequestsRequest request, Encryptor encryptor,
    UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, FetchFriendRequestsRequest, FetchFriendRequestsResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId);

    /// <summary>
    /// Uses the same key and entry reader as FetchFriendList, so only the path decides which of the
    /// two lists comes back. Callers must handle a null list here too.
    /// </summary>
    protected override FetchFriendRequestsResponse Read(Answer answer) => new(
        answer.UserId, answer.Token, answer.OptionalList(ResponseParamKey.Scul, FriendResponse.Read));
}

public sealed class FetchFriendRequestsModel(KestruneCall call) : DomainModel(call)
{
    public Task<FetchFriendRequestsResponse> FetchFriendRequests(UpdatablePolicy policy, FetchFriendRequestsRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/gfrsl", new FetchFriendRequestsPolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
