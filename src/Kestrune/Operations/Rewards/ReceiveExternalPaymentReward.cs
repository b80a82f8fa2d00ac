/*
 * Claims externally paid goods by sending their transaction ids to /api/roapt in one request. Fill
 * marshals the ids into a single secret field next to the session values, and Read takes the user
 * id and token from the answer. ResponseValidator has exceptions of their own for transactions
 * that are duplicated or not registered.
 */
namespace Kestrune;

/// <summary>Claims the goods of payments made outside the app.</summary>
public sealed record ReceiveExternalPaymentRewardRequest(string[] TransactionIds);

public sealed record ReceiveExternalPaymentRewardResponse(string KestruneUserId, string Token) : ISessionResponse;

public sealed class ReceiveExternalPaymentRewardPolicyBaseDomainDecorator(ReceiveExternalPaymentRewardRequest request, Encryptor encryptor,
    UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, ReceiveExternalPaymentRewardRequest, ReceiveExternalPaymentRewardResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Rvtr, MarshalExternalPaymentAchievedIdsParam(Request.TransactionIds));

    protected override ReceiveExternalPaymentRewardResponse Read(Answer answer) => new(answer.UserId, answer.Token);

    /// <summary>
    /// Null is refused with ArgumentNullException before anything is serialised; an empty array
    /// passes the check. Unlike the compensation ids, these are strings and need no callback to
    /// write them.
    /// </summary>
    public static string MarshalExternalPaymentAchievedIdsParam(string[] ids) =>
        JsonPayload.Of(ids ?? throw new ArgumentNullException(nameof(ids)));
}

public sealed class ReceiveExternalPaymentRewardModel(KestruneCall call) : DomainModel(call)
{
    public Task<ReceiveExternalPaymentRewardResponse> ReceiveExternalPaymentReward(UpdatablePolicy policy,
        ReceiveExternalPaymentRewardRequest request, CancellationToken cancellationToken) =>
        Post("/api/roapt", new ReceiveExternalPaymentRewardPolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
