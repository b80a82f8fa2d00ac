/*
 * Accepts the friend request of the player whose displayable id is given. PermitFriendRequest
 * posts a decorator that first checks the policy, then fills the form with the session values and
 * the target, and finally reads the answer.
 */
namespace Kestrune;

/// <summary>Accepts another player's friend request.</summary>
public sealed record PermitFriendRequestRequest(string DisplayablePermitTargetUserId);

public sealed record PermitFriendRequestResponse(string KestruneUserId, string Token) : ISessionResponse;

public sealed class PermitFriendRequestPolicyBaseDomainDecorator(PermitFriendRequestRequest request, Encryptor encryptor,
    UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, PermitFriendRequestRequest, PermitFriendRequestResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Gtod, Request.DisplayablePermitTargetUserId);

    /// <summary>
    /// Takes only the session values, so the caller gets no profile of the new friend; that takes a
    /// separate call such as FetchFriendList.
    /// </summary>
    protected override PermitFriendRequestResponse Read(Answer answer) => new(answer.UserId, answer.Token);
}

public sealed class PermitFriendRequestModel(KestruneCall call) : DomainModel(call)
{
    public Task<PermitFriendRequestResponse> PermitFriendRequest(UpdatablePolicy policy, PermitFriendRequestRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/afrs", new PermitFriendRequestPolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
