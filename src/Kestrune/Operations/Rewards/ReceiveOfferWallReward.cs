/*
 * Claims offer wall rewards by sending their achieved ids to /api/rowrd in one request. Fill puts
 * the ids into a single secret field after the session values, and Read takes the user id and
 * token from the answer. ResponseValidator has exceptions of their own for rewards that are
 * duplicated or not registered.
 */
namespace Kestrune;

/// <summary>Claims rewards earned on an offer wall.</summary>
public sealed record ReceiveOfferWallRewardRequest(string[] AchievedIds);

public sealed record ReceiveOfferWallRewardResponse(string KestruneUserId, string Token) : ISessionResponse;

public sealed class ReceiveOfferWallRewardPolicyBaseDomainDecorator(ReceiveOfferWallRewardRequest request, Encryptor encryptor,
    UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, ReceiveOfferWallRewardRequest, ReceiveOfferWallRewardResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Rvas, MarshalOfferWallAchievedIdsParam(Request.AchievedIds));

    protected override ReceiveOfferWallRewardResponse Read(Answer answer) => new(answer.UserId, answer.Token);

    /// <summary>
    /// Null is refused with ArgumentNullException while the form is being filled; an empty array
    /// passes the check and is serialised like others.
    /// </summary>
    public static string MarshalOfferWallAchievedIdsParam(string[] ids) =>
        JsonPayload.Of(ids ?? throw new ArgumentNullException(nameof(ids)));
}

public sealed class ReceiveOfferWallRewardModel(KestruneCall call) : DomainModel(call)
{
    public Task<ReceiveOfferWallRewardResponse> ReceiveOfferWallReward(UpdatablePolicy policy, ReceiveOfferWallRewardRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/rowrd", new ReceiveOfferWallRewardPolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
