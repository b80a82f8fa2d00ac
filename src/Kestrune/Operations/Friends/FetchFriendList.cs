/*
 * Fetches the friends of the player whose session the policy holds. Post sends the decorator that
 * FetchFriendList creates; Fill writes only the session values, since the request has no fields,
 * and Read turns the entries under Scul into FriendResponse records.
 */
namespace Kestrune;

/// <summary>Reads the player's friends.</summary>
public sealed record FetchFriendListRequest;

/// <param name="FriendList">Null if the backend sent no list.</param>
public sealed record FetchFriendListResponse(
    string KestruneUserId, string Token, IReadOnlyList<FriendResponse>? FriendList) : ISessionResponse;

public sealed class FetchFriendListPolicyBaseDomainDecorator(FetchFriendListRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, FetchFriendListRequest, FetchFriendListResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId);

    /// <summary>
    /// The list can be null, so callers must test it before looping. FriendResponse.Read replaces
    /// figures it can't parse, so an unreadable level arrives as 1.
    /// </summary>
    protected override FetchFriendListResponse Read(Answer answer) => new(
        answer.UserId, answer.Token, answer.OptionalList(ResponseParamKey.Scul, FriendResponse.Read));
}

public sealed class FetchFriendListModel(KestruneCall call) : DomainModel(call)
{
    public Task<FetchFriendListResponse> FetchFriendList(UpdatablePolicy policy, FetchFriendListRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/gfl", new FetchFriendListPolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
