namespace Kestrune;

/// <summary>On the new device: looks a migration id up.</summary>
public sealed record FetchMigrateDataRequest(string MigrationId);

/// <param name="MigrationPlatformId">Number of the <see cref="MigratePlatformId"/> that registered the move.</param>
/// <param name="MigrationCount">How often other devices have used the id.</param>
public sealed record FetchMigrateDataResponse(
    string KestruneUserId,
    string Token,
    string MigrationId,
    string MigrationUserSubId,
    string MigrationPlatformId,
    int MigrationCount) : ISessionResponse;

public sealed class FetchMigrateDataDomainDecorator(FetchMigrateDataRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : MigrateBaseDomainDecorator<FetchMigrateDataRequest, FetchMigrateDataResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().User(Policy.UserId).Token(Policy.Token)
        .Bound(RequestParamKey.Rd, Policy.Token, Request.MigrationId);

    protected override FetchMigrateDataResponse Read(Answer answer) => new(
        answer.UserId,
        answer.Token,
        answer.Bound(ResponseParamKey.Rd),
        answer.Bound(ResponseParamKey.Mtd),
        answer.Bound(ResponseParamKey.Mpt),
        answer.Bound(ResponseParamKey.Mgc).ToInt());
}

public sealed class FetchMigrateDataModel(KestruneCall call) : DomainModel(call)
{
    public Task<FetchMigrateDataResponse> FetchMigrateData(UpdatablePolicy policy, FetchMigrateDataRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/mad", new FetchMigrateDataDomainDecorator(request, Encryptor, policy), cancellationToken);
}
