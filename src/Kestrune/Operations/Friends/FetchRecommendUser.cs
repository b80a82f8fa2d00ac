/*
 * Gets one recommended player, as an id without a profile. FetchRecommendUser posts a decorator
 * whose Fill sends the session values alone, so the request carries no wishes about whom to
 * recommend. Read then takes the id from the answer along with the session values.
 */
namespace Kestrune;

/// <summary>Asks for the id of a player to recommend.</summary>
public sealed record FetchRecommendUserRequest;

public sealed record FetchRecommendUserResponse(string KestruneUserId, string Token, string DisplayableRecommendUserUserId)
    : ISessionResponse;

public sealed class FetchRecommendUserDomainDecorator(FetchRecommendUserRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, FetchRecommendUserRequest, FetchRecommendUserResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId);

    /// <summary>
    /// The id is read through answer.Secret, whereas the friend lists take theirs as plain text
    /// from each entry.
    /// </summary>
    protected override FetchRecommendUserResponse Read(Answer answer) =>
        new(answer.UserId, answer.Token, answer.Secret(ResponseParamKey.Gtod));
}

public sealed class FetchRecommendUserModel(KestruneCall call) : DomainModel(call)
{
    public Task<FetchRecommendUserResponse> FetchRecommendUser(UpdatablePolicy policy, FetchRecommendUserRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/grmu", new FetchRecommendUserDomainDecorator(request, Encryptor, policy), cancellationToken);
}
