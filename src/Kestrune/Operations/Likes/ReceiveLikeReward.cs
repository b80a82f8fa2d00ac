/*
 * Claims the reward for received likes and returns the counters from the answer. ReceiveLikeReward
 * posts a decorator that, unlike the one for GetReceivedLikeInformation, keeps the policy check,
 * so an incomplete session throws before the claim is sent.
 */
namespace Kestrune;

/// <summary>Takes the reward for likes received.</summary>
public sealed record ReceiveLikeRewardRequest;

public sealed record ReceiveLikeRewardResponse(
    string KestruneUserId, string Token, ReceivedLikeStatus ReceivedLikeStatus) : ISessionResponse;

public sealed class ReceiveLikeRewardDomainDecorator(ReceiveLikeRewardRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, ReceiveLikeRewardRequest, ReceiveLikeRewardResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId);

    /// <summary>
    /// The answer describes the status, not the reward: ReceivedCountToday and ReceiveLimitToday
    /// tell the caller how many gifts were taken and how many the day allows.
    /// </summary>
    protected override ReceiveLikeRewardResponse Read(Answer answer) =>
        new(answer.UserId, answer.Token, ReceivedLikeStatus.Read(answer.Json(ResponseParamKey.Gdrg)));
}

public sealed class ReceiveLikeRewardModel(KestruneCall call) : DomainModel(call)
{
    public Task<ReceiveLikeRewardResponse> ReceiveLikeReward(UpdatablePolicy policy, ReceiveLikeRewardRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/rugrd", new ReceiveLikeRewardDomainDecorator(request, Encryptor, policy), cancellationToken);
}
