/*
 * Ends the friendship with the player whose displayable id the request carries. CancelFriend gives
 * a new decorator to Post, which runs Fill before the send and Read after it. The policy is
 * checked before Fill, so an incomplete session throws before anything is sent.
 */
namespace Kestrune;

/// <summary>Ends a friendship.</summary>
public sealed record CancelFriendRequest(string DisplayableCancelTargetUserId);

/// <summary>
/// Holds the session values alone; nothing in it describes the friendship that was ended.
/// </summary>
public sealed record CancelFriendResponse(string KestruneUserId, string Token) : ISessionResponse;

public sealed class CancelFriendPolicyBaseDomainDecorator(CancelFriendRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, CancelFriendRequest, CancelFriendResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Gtod, Request.DisplayableCancelTargetUserId);

    protected override CancelFriendResponse Read(Answer answer) => new(answer.UserId, answer.Token);
}

public sealed class CancelFriendModel(KestruneCall call) : DomainModel(call)
{
    public Task<CancelFriendResponse> CancelFriend(UpdatablePolicy policy, CancelFriendRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/cacf", new CancelFriendPolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
