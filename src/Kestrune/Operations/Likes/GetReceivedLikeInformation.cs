/*
 * Fetches the likes a player has received together with the day's counters.
 * GetReceivedLikeInformation posts a decorator whose Fill sends only the session values. Its Read
 * draws on two parts of the answer, an object for the counters and a list for the senders, and
 * leaves the parsing of each to the record concerned.
 */
namespace Kestrune;

/// <summary>Reads who liked the player, and today's counters.</summary>
public sealed record GetReceivedLikeInformationRequest;

public sealed record GetReceivedLikeInformationResponse(
    string KestruneUserId, string Token, ReceivedLikeStatus LikeStatus, LikedUser[] LikedUsers) : ISessionResponse;

public sealed class GetReceivedLikeInformationDomainDecorator(GetReceivedLikeInformationRequest request, Encryptor encryptor,
    UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, GetReceivedLikeInformationRequest, GetReceivedLikeInformationResponse>(request, encryptor, policy)
{
    /// <summary>Skips the check for a complete session: without one, the backend refuses the request, then the client logs in and retries.</summary>
    protected override void ThrowIfInvalidPolicy()
    {
    }

    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId);

    /// <summary>
    /// The counters come from Gdrg, which ReceiveLikeReward reads as well. Each entry under Gdl
    /// gives a LikedUser, whose TableId and User are both read from that same entry.
    /// </summary>
    protected override GetReceivedLikeInformationResponse Read(Answer answer) => new(
        answer.UserId,
        answer.Token,
        ReceivedLikeStatus.Read(answer.Json(ResponseParamKey.Gdrg)),
        answer.List(ResponseParamKey.Gdl, LikedUser.Read));
}

public sealed class GetReceivedLikeInformationModel(KestruneCall call) : DomainModel(call)
{
    public Task<GetReceivedLikeInformationResponse> GetReceivedLikeInformation(UpdatablePolicy policy,
        GetReceivedLikeInformationRequest request, CancellationToken cancellationToken) =>
        Post("/api/ggrl", new GetReceivedLikeInformationDomainDecorator(request, Encryptor, policy), cancellationToken);
}
