/*
 * Declines the friend request of the player whose displayable id is given. RejectFriendRequest
 * posts a decorator that checks the policy, fills the form and reads the answer, in that order.
 */
namespace Kestrune;

/// <summary>Declines another player's friend request.</summary>
public sealed record RejectFriendRequestRequest(string DisplayableRejectTargetUserId);

public sealed record RejectFriendRequestResponse(string KestruneUserId, string Token) : ISessionResponse;

public sealed class RejectFriendRequestPolicyBaseDomainDecorator(RejectFriendRequestRequest request, Encryptor encryptor,
    UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, RejectFriendRequestRequest, RejectFriendRequestResponse>(request, encryptor, policy)
{
    /// <summary>
    /// Builds the same form as PermitFriendRequest, with the target under Gtod; only the path
    /// passed to Post tells declining from accepting, so the two paths must not be swapped.
    /// </summary>
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Gtod, Request.DisplayableRejectTargetUserId);

    protected override RejectFriendRequestResponse Read(Answer answer) => new(answer.UserId, answer.Token);
}

public sealed class RejectFriendRequestModel(KestruneCall call) : DomainModel(call)
{
    public Task<RejectFriendRequestResponse> RejectFriendRequest(UpdatablePolicy policy, RejectFriendRequestRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/rjfrs", new RejectFriendRequestPolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
