namespace Kestrune;

/// <summary>Reads the player's own account.</summary>
public sealed record FetchUserInformationRequest(int TrackingPointId);

public sealed record FetchUserInformationResponse : UserInformationResponse
{
    public FetchUserInformationResponse(UserInformationResponse account) : base(account)
    {
    }
}

public sealed class FetchUserInformationPolicyBaseDomainDecorator(FetchUserInformationRequest request, Encryptor encryptor,
    UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, FetchUserInformationRequest, FetchUserInformationResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Plain(RequestParamKey.Sgi, $"{Request.TrackingPointId}");

    protected override FetchUserInformationResponse Read(Answer answer) =>
        new(UserInformationResponseHelper.MarshalUserInformation(answer));
}

public sealed class FetchUserInformationModel(KestruneCall call) : DomainModel(call)
{
    public Task<FetchUserInformationResponse> FetchUserInformation(UpdatablePolicy policy, FetchUserInformationRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/gtu", new FetchUserInformationPolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
