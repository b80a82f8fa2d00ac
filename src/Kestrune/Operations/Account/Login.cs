namespace Kestrune;

/// <summary>Exchanges the login token for the session token that all later operations send.</summary>
public sealed record LoginRequest
{
    public static readonly LoginRequest Default = new();
}

public sealed record LoginResponse(string KestruneUserId, string Token) : ISessionResponse;

public sealed class LoginDomainDecorator(LoginRequest request, Encryptor encryptor, LoginablePolicy policy)
    : PolicyBaseDomainDecorator<LoginablePolicy, LoginRequest, LoginResponse>(request, encryptor, policy)
{
    // The backend unescapes the login token twice, so it is escaped here and again with the whole form.
    protected override void Fill(RequestForm form) => form.Json()
        .User(Policy.UserId)
        .Plain(RequestParamKey.Lgtn, Policy.LoginToken.UrlEncode());

    protected override LoginResponse Read(Answer answer) => new(answer.UserId, answer.Token);
}

public sealed class LoginModel(KestruneCall call) : DomainModel(call)
{
    public Task<LoginResponse> Login(LoginablePolicy policy, LoginRequest request, CancellationToken cancellationToken) =>
        Post("/api/lgn", new LoginDomainDecorator(request, Encryptor, policy), cancellationToken);
}
