/*
 * Sends a like to the player whose displayable id the request carries. SendLike posts a decorator
 * that checks the policy, fills the form with the session values and the target, and reads the
 * answer.
 */
namespace Kestrune;

/// <summary>Likes another player.</summary>
public sealed record SendLikeRequest(string RequestTargetDisplayableUserId);

public sealed record SendLikeResponse(string KestruneUserId, string Token) : ISessionResponse;

public sealed class SendLikeDomainDecorator(SendLikeRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, SendLikeRequest, SendLikeResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Gtod, Request.RequestTargetDisplayableUserId)
        .Json();

    /// <summary>
    /// No counters come back; ReceivedLikeStatus is filled only by the two operations on received
    /// likes.
    /// </summary>
    protected override SendLikeResponse Read(Answer answer) => new(answer.UserId, answer.Token);
}

public sealed class SendLikeModel(KestruneCall call) : DomainModel(call)
{
    public Task<SendLikeResponse> SendLike(UpdatablePolicy policy, SendLikeRequest request, CancellationToken cancellationToken) =>
        Post("/api/sgd", new SendLikeDomainDecorator(request, Encryptor, policy), cancellationToken);
}
