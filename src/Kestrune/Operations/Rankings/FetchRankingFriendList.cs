/*
 * Fetches the ranking entries of the player and their friends for one event.
 * FetchRankingFriendList posts the decorator; Fill adds the event id to the session values, and
 * Read builds a RankingUserResponse for each entry of the list.
 */
namespace Kestrune;

/// <summary>Reads how the player and their friends stand in a ranking.</summary>
public sealed record FetchRankingFriendListRequest(int EventId);

public sealed record FetchRankingFriendListResponse(
    string KestruneUserId, string Token, RankingUserResponse[] RankingUserList) : ISessionResponse;

public sealed class FetchRankingFriendListPolicyBaseDomainDecorator(FetchRankingFriendListRequest request, Encryptor encryptor,
    UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, FetchRankingFriendListRequest, FetchRankingFriendListResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Evid, Request.EventId);

    /// <summary>
    /// Reads from Fkl, while FetchRankingUserList reads the same kind of entry from Rkl, so the
    /// keys can't be exchanged. List is used here, not OptionalList, and the result is declared as
    /// never null.
    /// </summary>
    protected override FetchRankingFriendListResponse Read(Answer answer) =>
        new(answer.UserId, answer.Token, answer.List(ResponseParamKey.Fkl, RankingUserResponse.Read));
}

public sealed class FetchRankingFriendListModel(KestruneCall call) : DomainModel(call)
{
    public Task<FetchRankingFriendListResponse> FetchRankingFriendList(UpdatablePolicy policy, FetchRankingFriendListRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/grbgrfds", new FetchRankingFriendListPolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
