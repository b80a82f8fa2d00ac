/*
 * Asks /api/gowad for the offer wall's address on behalf of the session's user. The request object
 * carries no data, so the form holds just the session values that Fill takes from the policy. Read
 * decrypts the address along with the user id and token.
 */
namespace Kestrune;

/// <summary>Reads where the player finds the offer wall. Only the backend can sign the address.</summary>
public sealed record FetchOfferWallAddressRequest;

public sealed record FetchOfferWallAddressResponse(string KestruneUserId, string Token, string Address) : ISessionResponse;

public sealed class FetchOfferWallAddressDomainDecorator(FetchOfferWallAddressRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, FetchOfferWallAddressRequest, FetchOfferWallAddressResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId);

    /// <summary>
    /// An empty address member comes through as an empty string, because Decrypt returns empty
    /// input unchanged; no exception marks that case here.
    /// </summary>
    protected override FetchOfferWallAddressResponse Read(Answer answer) =>
        new(answer.UserId, answer.Token, answer.Secret(ResponseParamKey.Owad));
}

public sealed class FetchOfferWallAddressModel(KestruneCall call) : DomainModel(call)
{
    public Task<FetchOfferWallAddressResponse> FetchOfferWallAddress(UpdatablePolicy policy, FetchOfferWallAddressRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/gowad", new FetchOfferWallAddressDomainDecorator(request, Encryptor, policy), cancellationToken);
}
