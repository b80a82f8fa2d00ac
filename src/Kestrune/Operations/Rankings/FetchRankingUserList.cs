/*
 * Fetches the entries of one event's ranking between two ranks, whoever holds them.
 * FetchRankingUserList posts the decorator; Fill adds the event and both bounds to the session
 * values, and Read builds a RankingUserResponse for each entry under Rkl.
 */
namespace Kestrune;

/// <summary>Reads a range of ranks.</summary>
public sealed record FetchRankingUserListRequest(int EventId, int RankMin, int RankMax);

public sealed record FetchRankingUserListResponse(
    string KestruneUserId, string Token, RankingUserResponse[] RankingUserList) : ISessionResponse;

public sealed class FetchRankingUserListPolicyBaseDomainDecorator(FetchRankingUserListRequest request, Encryptor encryptor,
    UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, FetchRankingUserListRequest, FetchRankingUserListResponse>(request, encryptor, policy)
{
    /// <summary>
    /// The bounds are sent as given, RankMin under Grrm and RankMax under Grrx. The keys differ by
    /// one letter, and swapping them would turn a request for ranks 1 to 50 into one for 50 to 1.
    /// </summary>
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Evid, Request.EventId)
        .Secret(RequestParamKey.Grrm, Request.RankMin)
        .Secret(RequestParamKey.Grrx, Request.RankMax);

    protected override FetchRankingUserListResponse Read(Answer answer) =>
        new(answer.UserId, answer.Token, answer.List(ResponseParamKey.Rkl, RankingUserResponse.Read));
}

public sealed class FetchRankingUserListModel(KestruneCall call) : DomainModel(call)
{
    public Task<FetchRankingUserListResponse> FetchRankingUserList(UpdatablePolicy policy, FetchRankingUserListRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/grbgrl", new FetchRankingUserListPolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
