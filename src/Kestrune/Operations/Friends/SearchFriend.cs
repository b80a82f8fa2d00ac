/*
 * Looks up one player by displayable id and tells how that player stands to the current one.
 * SearchFriend posts the decorator; its Read takes a status number and a JSON text from the
 * answer, and SearchFriendResult.Read combines them into a profile.
 */
using System.Text.Json.Nodes;

namespace Kestrune;

/// <summary>Finds a player by the id that players show each other.</summary>
public sealed record SearchFriendRequest(string DisplayableSearchTargetUserId);

public sealed record SearchFriendResponse(
    string KestruneUserId,
    string Token,
    SearchFriendResult SearchFriendResult,
    FriendParamStatusType FriendParamStatus) : ISessionResponse;

public sealed class SearchFriendPolicyBaseDomainDecorator(SearchFriendRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, SearchFriendRequest, SearchFriendResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Gtod, Request.DisplayableSearchTargetUserId);

    protected override SearchFriendResponse Read(Answer answer)
    {
        var found = answer.Secret(ResponseParamKey.Fro);
        // The cast follows the declaration order of the enum: 3 gives Friend and 7 gives NoUser.
        // Reordering its members would change what an answer means.
        var status = (FriendParamStatusType)answer.Int(ResponseParamKey.Fsr);
        // An empty text isn't valid JSON and would make Parse throw, so it becomes a null player
        // instead.
        var player = found.Length == 0 ? null : JsonNode.Parse(found);
        return new(answer.UserId, answer.Token, SearchFriendResult.Read(player, status), status);
    }
}

public sealed class SearchFriendModel(KestruneCall call) : DomainModel(call)
{
    public Task<SearchFriendResponse> SearchFriend(UpdatablePolicy policy, SearchFriendRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/srfd", new SearchFriendPolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
