namespace Kestrune;

/// <summary>On the new device: takes the account over. The answer's identity becomes the session's.</summary>
public sealed record DoDataMigrationRequest(string MigrationUserSubId, string MigrationId);

public sealed record DoDataMigrationResponse(string KestruneUserId, string Token) : ISessionResponse;

public sealed class DoDataMigrationDomainDecorator(DoDataMigrationRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : MigrateBaseDomainDecorator<DoDataMigrationRequest, DoDataMigrationResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().User(Policy.UserId).Token(Policy.Token)
        .Bound(RequestParamKey.Rd, Policy.Token, Request.MigrationId)
        .Bound(RequestParamKey.Miu, Policy.Token, Request.MigrationUserSubId);

    protected override DoDataMigrationResponse Read(Answer answer) => new(answer.UserId, answer.Token);
}

public sealed class DoDataMigrationModel(KestruneCall call) : DomainModel(call)
{
    public Task<DoDataMigrationResponse> DoDataMigration(UpdatablePolicy policy, DoDataMigrationRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/mmg", new DoDataMigrationDomainDecorator(request, Encryptor, policy), cancellationToken);
}
