namespace Kestrune;

/// <summary>Asks for the account to be deleted.</summary>
public sealed record SendUserDeleteRequestRequest(string RequestType);

public sealed record SendUserDeleteRequestResponse(string KestruneUserId, string Token) : ISessionResponse;

public sealed class SendUserDeleteRequestPolicyBaseDomainDecorator(SendUserDeleteRequestRequest request, Encryptor encryptor,
    UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, SendUserDeleteRequestRequest, SendUserDeleteRequestResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Udqt, Request.RequestType);

    protected override SendUserDeleteRequestResponse Read(Answer answer) => new(answer.UserId, answer.Token);
}

public sealed class SendUserDeleteRequestModel(KestruneCall call) : DomainModel(call)
{
    public Task<SendUserDeleteRequestResponse> SendUserDeleteRequest(UpdatablePolicy policy, SendUserDeleteRequestRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/udrq", new SendUserDeleteRequestPolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
