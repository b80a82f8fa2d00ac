namespace Kestrune;

/// <summary>Reads another player's profile and how the two players stand to each other.</summary>
public sealed record FetchOtherUserInformationRequest(string DisplayableOtherUserId);

public sealed record FetchOtherUserInformationResponse(
    string KestruneUserId,
    string Token,
    string DisplayableOtherUserId,
    string Nickname,
    DateTime LastLoginAt,
    DateTime UserFirstRegisteredAt,
    string Thumbnail,
    int Level,
    int Title,
    int DeckPower,
    int HighestDeckPower,
    FriendParamStatusType FriendParamStatus,
    bool IsLiked) : ISessionResponse;

public sealed class FetchOtherUserInformationPolicyBaseDomainDecorator(FetchOtherUserInformationRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, FetchOtherUserInformationRequest, FetchOtherUserInformationResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Gtod, Request.DisplayableOtherUserId);

    protected override FetchOtherUserInformationResponse Read(Answer answer) => new(
        answer.UserId,
        answer.Token,
        answer.Secret(ResponseParamKey.Gtod),
        answer.Secret(ResponseParamKey.Ncn),
        answer.Date(ResponseParamKey.Lgt),
        answer.Date(ResponseParamKey.Gst),
        answer.Secret(ResponseParamKey.Thb),
        answer.Int(ResponseParamKey.Lv),
        answer.Int(ResponseParamKey.Elm),
        answer.Int(ResponseParamKey.Dcp),
        answer.Int(ResponseParamKey.Trp),
        (FriendParamStatusType)answer.Int(ResponseParamKey.Fsr),
        answer.Int(ResponseParamKey.Igd) == 1);
}

public sealed class FetchOtherUserInformationModel(KestruneCall call) : DomainModel(call)
{
    public Task<FetchOtherUserInformationResponse> FetchOtherUserInformation(UpdatablePolicy policy, FetchOtherUserInformationRequest request, CancellationToken cancellationToken) =>
        Post("/api/gto", new FetchOtherUserInformationPolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
