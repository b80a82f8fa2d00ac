/*
 * Fetches one player's rank and score in an event, with the number of ranked players. The request
 * names only the event; the player is the one in the policy, whose id Fill adds to the form.
 * FetchRankingUserInformation posts the decorator and returns what its Read made of the answer.
 */
namespace Kestrune;

/// <summary>Reads the player's own place in a ranking.</summary>
public sealed record FetchRankingUserInformationRequest(int EventId);

/// <summary>
/// Score is a long, so it can exceed 2,147,483,647, the largest int; Rank and RankingUserCount are
/// ints and can't.
/// </summary>
public sealed record FetchRankingUserInformationResponse(
    string KestruneUserId, string Token, int Rank, long Score, int RankingUserCount) : ISessionResponse;

public sealed class FetchRankingUserInformationPolicyBaseDomainDecorator(FetchRankingUserInformationRequest request, Encryptor encryptor,
    UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, FetchRankingUserInformationRequest, FetchRankingUserInformationResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Evid, Request.EventId);

    /// <summary>Fails if the rank is unreadable: a default value could win the player the first prize.</summary>
    protected override FetchRankingUserInformationResponse Read(Answer answer) => new(
        answer.UserId,
        answer.Token,
        answer.Int(ResponseParamKey.Grk),
        answer.Long(ResponseParamKey.Grs),
        answer.Int(ResponseParamKey.Pn));
}

public sealed class FetchRankingUserInformationModel(KestruneCall call) : DomainModel(call)
{
    public Task<FetchRankingUserInformationResponse> FetchRankingUserInformation(UpdatablePolicy policy,
        FetchRankingUserInformationRequest request, CancellationToken cancellationToken) =>
        Post("/api/grbgrwo", new FetchRankingUserInformationPolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
