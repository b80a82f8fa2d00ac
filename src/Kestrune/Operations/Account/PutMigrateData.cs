namespace Kestrune;

/// <summary>On the old device: registers the account for a move and gets the id that the player notes down.</summary>
public sealed record PutMigrateDataRequest
{
    public static readonly PutMigrateDataRequest Default = new();
}

public sealed record PutMigrateDataResponse(string KestruneUserId, string Token, string MigrationId) : ISessionResponse;

public sealed class PutMigrateDataDomainDecorator(PutMigrateDataRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : MigrateBaseDomainDecorator<PutMigrateDataRequest, PutMigrateDataResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) =>
        MarshalMigrationPlatformId(form.Json().Token(Policy.Token).User(Policy.UserId));

    protected override PutMigrateDataResponse Read(Answer answer) =>
        new(answer.UserId, answer.Token, answer.Bound(ResponseParamKey.Rd));
}

public sealed class PutMigrateDataModel(KestruneCall call) : DomainModel(call)
{
    public Task<PutMigrateDataResponse> PutMigrateData(UpdatablePolicy policy, PutMigrateDataRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/mrg", new PutMigrateDataDomainDecorator(request, Encryptor, policy), cancellationToken);
}
