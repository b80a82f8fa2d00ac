/*
 * Posts a score for an event to /api/grbsds. The decorator sees the request only through its
 * interface, so the score may be a stored number or one that is computed when read. Fill writes
 * the session, the event id and the score, and Read takes the user id and token from the answer.
 */
namespace Kestrune;

/// <summary>Submits a score.</summary>
public interface ISendRankingScoreRequest
{
    int EventId { get; }
    long Score { get; }
}

public sealed record SendRankingScoreRequest(int EventId, long Score) : ISendRankingScoreRequest;

/// <summary>Calculates the score again for every attempt.</summary>
public sealed class SendScratchRankingScoreRequest(int eventId, Func<long> scoreCalculator) : ISendRankingScoreRequest
{
    readonly Func<long> _scoreCalculator = scoreCalculator;

    public int EventId { get; } = eventId;
    /// <summary>
    /// Runs the calculator on every read, so two reads can give different scores. Code that needs
    /// one stable value has to keep it.
    /// </summary>
    public long Score => _scoreCalculator();
}

public sealed record SendRankingScoreResponse(string KestruneUserId, string Token) : ISessionResponse;

public sealed class SendRankingScorePolicyBaseDomainDecorator(ISendRankingScoreRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, ISendRankingScoreRequest, SendRankingScoreResponse>(request, encryptor, policy)
{
    /// <summary>
    /// Reads the score once per run, so a computed score is fixed when the form is filled, not when
    /// the request object is created.
    /// </summary>
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Evid, Request.EventId)
        .Secret(RequestParamKey.Grs, Request.Score);

    protected override SendRankingScoreResponse Read(Answer answer) => new(answer.UserId, answer.Token);
}

public sealed class SendRankingScoreModel(KestruneCall call) : DomainModel(call)
{
    public Task<SendRankingScoreResponse> SendRankingScore(UpdatablePolicy policy, ISendRankingScoreRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/grbsds", new SendRankingScorePolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
