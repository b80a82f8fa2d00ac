/*
 * Claims a set of compensations in one post to /api/rccms. The model hands the request to a
 * decorator, whose Fill turns the ids into a single JSON text and sends it as one secret field
 * beside the session values. Read returns the user id and token.
 */
namespace Kestrune;

/// <summary>Claims compensations.</summary>
public sealed record ReceiveCompensationRequest(int[] CompensationIds);

public sealed record ReceiveCompensationResponse(string KestruneUserId, string Token) : ISessionResponse;

public sealed class ReceiveCompensationPolicyBaseDomainDecorator(ReceiveCompensationRequest request, Encryptor encryptor,
    UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, ReceiveCompensationRequest, ReceiveCompensationResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Tvas, MarshalCompensationIdsParam(Request.CompensationIds));

    protected override ReceiveCompensationResponse Read(Answer answer) => new(answer.UserId, answer.Token);

    /// <summary>
    /// A null array fails here with ArgumentNullException, so no form is completed for it, while an
    /// empty array passes the check. The callback writes ids as JSON numbers: 7 is written as 7,
    /// not as "7".
    /// </summary>
    public static string MarshalCompensationIdsParam(int[] ids) =>
        JsonPayload.Of(ids ?? throw new ArgumentNullException(nameof(ids)), (json, id) => json.WriteNumberValue(id));
}

public sealed class ReceiveCompensationModel(KestruneCall call) : DomainModel(call)
{
    public Task<ReceiveCompensationResponse> ReceiveCompensation(UpdatablePolicy policy, ReceiveCompensationRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/rccms", new ReceiveCompensationPolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
