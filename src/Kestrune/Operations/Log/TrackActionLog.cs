/*
 * Sends one log entry, made of a type id and a list of texts, for the player in the policy.
 * TrackActionLog posts the decorator; Fill adds the two parts as separate secrets, and Read
 * returns just the session values.
 */
namespace Kestrune;

/// <summary>Adds an entry to the log of what players do.</summary>
public sealed record TrackActionLogRequest(string LogTypeId, IEnumerable<string>? LogParams);

public sealed record TrackActionLogResponse(string KestruneUserId, string Token) : ISessionResponse;

public sealed class TrackActionLogDomainDecorator(TrackActionLogRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, TrackActionLogRequest, TrackActionLogResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Actp, Request.LogTypeId)
        .Secret(RequestParamKey.Prms, MarshalAcquireObjectsParam(Request.LogParams));

    protected override TrackActionLogResponse Read(Answer answer) => new(answer.UserId, answer.Token);

    /// <summary>
    /// Leaves the whole conversion, that of a null list included, to JsonPayload.Of, without the
    /// entry callback that TrackGetFreeCurrency supplies. Fill sends the resulting string under
    /// Prms.
    /// </summary>
    public static string MarshalAcquireObjectsParam(IEnumerable<string>? logParams) => JsonPayload.Of(logParams);
}

public sealed class TrackActionLogModel(KestruneCall call) : DomainModel(call)
{
    public Task<TrackActionLogResponse> TrackActionLog(UpdatablePolicy policy, TrackActionLogRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/act", new TrackActionLogDomainDecorator(request, Encryptor, policy), cancellationToken);
}
