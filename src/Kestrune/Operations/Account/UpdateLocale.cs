namespace Kestrune;

/// <summary>Tells the backend in which language the player reads.</summary>
public sealed record UpdateLocaleRequest(string? LocaleName);

public sealed record UpdateLocaleResponse(string KestruneUserId, string Token) : ISessionResponse;

public sealed class UpdateLocalePolicyBaseDomainDecorator(UpdateLocaleRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, UpdateLocaleRequest, UpdateLocaleResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Lad, LanguageNumber.Of(Request.LocaleName));

    protected override UpdateLocaleResponse Read(Answer answer) => new(answer.UserId, answer.Token);
}

public sealed class UpdateLocaleModel(KestruneCall call) : DomainModel(call)
{
    public Task<UpdateLocaleResponse> UpdateLocale(UpdatablePolicy policy, UpdateLocaleRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/cglad", new UpdateLocalePolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
