namespace Kestrune;

/// <summary>Reads the trending players.</summary>
public sealed record FetchTrendUsersRequest;

public sealed record FetchTrendUsersResponse(string KestruneUserId, string Token, UserResponse[] TrendUsers) : ISessionResponse;

public sealed class FetchTrendUsersDomainDecorator(FetchTrendUsersRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, FetchTrendUsersRequest, FetchTrendUsersResponse>(request, encryptor, policy)
{
    /// <summary>Skips the check for a complete session: without one, the backend refuses the request, then the client logs in and retries.</summary>
    protected override void ThrowIfInvalidPolicy()
    {
    }

    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId);

    protected override FetchTrendUsersResponse Read(Answer answer) =>
        new(answer.UserId, answer.Token, answer.List(ResponseParamKey.Scul, UserResponse.Read));
}

public sealed class FetchTrendUsersModel(KestruneCall call) : DomainModel(call)
{
    public Task<FetchTrendUsersResponse> FetchTrendUsers(UpdatablePolicy policy, FetchTrendUsersRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/gtrus", new FetchTrendUsersDomainDecorator(request, Encryptor, policy), cancellationToken);
}
