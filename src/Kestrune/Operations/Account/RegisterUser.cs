namespace Kestrune;

/// <summary>Creates an account for a new installation.</summary>
public sealed record RegisterUserRequest
{
    public static readonly RegisterUserRequest Default = new();
}

public sealed record InternalRegisterUserRequest(int PlId, string? DisplayLanguage, int IsAgeOverSixteen)
{
    public InternalRegisterUserRequest(RegisterUserRequest request, KestruneClientConfig config)
        : this(config.PlatformId, config.DisplayLanguage(), config.IsAgeOverSixteen())
    {
    }
}

public sealed record RegisterUserResponse(string KestruneUserId, string LoginToken);

public sealed class RegisterUserDomainDecorator(InternalRegisterUserRequest request, Encryptor encryptor)
    : DomainDecorator<InternalRegisterUserRequest, RegisterUserResponse>(request, encryptor)
{
    protected override void Fill(RequestForm form) => form.Json()
        .Secret(RequestParamKey.Rpt, Request.PlId)
        .Secret(RequestParamKey.Lad, LanguageNumber.Of(Request.DisplayLanguage))
        .Secret(RequestParamKey.Iov, Request.IsAgeOverSixteen);

    protected override RegisterUserResponse Read(Answer answer) => new(answer.UserId, answer.Secret(ResponseParamKey.Lgtn));
}

public sealed class RegisterUserModel(KestruneCall call) : DomainModel(call)
{
    public Task<RegisterUserResponse> UserRegister(InternalRegisterUserRequest request, CancellationToken cancellationToken) =>
        Post("/api/rgt", new RegisterUserDomainDecorator(request, Encryptor), cancellationToken);
}
