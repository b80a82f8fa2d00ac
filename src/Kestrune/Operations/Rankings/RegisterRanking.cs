/*
 * Enters the session's user in the ranking of one event through a post to /api/grbrg. The model
 * pairs the request with the session policy and the encryptor in a decorator, whose Fill writes
 * the form and whose Read builds the response.
 */
namespace Kestrune;

/// <summary>Joins an event's ranking.</summary>
public sealed record RegisterRankingRequest(int EventId);

public sealed record RegisterRankingResponse(string KestruneUserId, string Token) : ISessionResponse;

public sealed class RegisterRankingPolicyBaseDomainDecorator(RegisterRankingRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, RegisterRankingRequest, RegisterRankingResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Evid, Request.EventId);

    /// <summary>
    /// Both values are decrypted from the answer, not copied from the policy, so the token can
    /// differ from the one that was sent.
    /// </summary>
    protected override RegisterRankingResponse Read(Answer answer) => new(answer.UserId, answer.Token);
}

public sealed class RegisterRankingModel(KestruneCall call) : DomainModel(call)
{
    public Task<RegisterRankingResponse> RegisterRanking(UpdatablePolicy policy, RegisterRankingRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/grbrg", new RegisterRankingPolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
