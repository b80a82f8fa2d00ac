/*
 * Sends a friend request to the player whose displayable id the request carries. FriendRequest
 * gives a new decorator to Post, which returns what Read made of the answer. The policy check
 * comes before Fill, so an incomplete session throws before anything is sent.
 */
namespace Kestrune;

/// <summary>Asks another player to be friends.</summary>
public sealed record FriendRequestRequest(string DisplayableRequestTargetUserId);

public sealed record FriendRequestResponse(string KestruneUserId, string Token) : ISessionResponse;

public sealed class FriendRequestPolicyBaseDomainDecorator(FriendRequestRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, FriendRequestRequest, FriendRequestResponse>(request, encryptor, policy)
{
    /// <summary>
    /// The target travels as a secret under Gtod, apart from the sender's own id, which User adds
    /// from the policy.
    /// </summary>
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Gtod, Request.DisplayableRequestTargetUserId);

    protected override FriendRequestResponse Read(Answer answer) => new(answer.UserId, answer.Token);
}

public sealed class FriendRequestModel(KestruneCall call) : DomainModel(call)
{
    public Task<FriendRequestResponse> FriendRequest(UpdatablePolicy policy, FriendRequestRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/frs", new FriendRequestPolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
