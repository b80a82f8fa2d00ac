namespace Kestrune;

/// <summary>Reads another player's profile, and whether the two players are friends.</summary>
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

public sealed class FetchOtherUserInformationPolicyBaseDomainDecorator(FetchOtherUserInformationRequest request, Encryptor encryptor,
    UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, FetchOtherUserInformationRequest, FetchOtherUserInformationResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Gtod, Request.DisplayableOtherUserId);

    protected override FetchOtherUserInformationResponse Read(Answer answer) => new(
        KestruneUserId: answer.UserId,
        Token: answer.Token,
        DisplayableOtherUserId: answer.Secret(ResponseParamKey.Gtod),
        Nickname: answer.Secret(ResponseParamKey.Ncn),
        LastLoginAt: answer.Date(ResponseParamKey.Lgt),
        UserFirstRegisteredAt: answer.Date(ResponseParamKey.Gst),
        Thumbnail: answer.Secret(ResponseParamKey.Thb),
        Level: answer.Int(ResponseParamKey.Lv),
        Title: answer.Int(ResponseParamKey.Elm),
        DeckPower: answer.Int(ResponseParamKey.Dcp),
        HighestDeckPower: answer.Int(ResponseParamKey.Trp),
        FriendParamStatus: (FriendParamStatusType)answer.Int(ResponseParamKey.Fsr),
        IsLiked: answer.Int(ResponseParamKey.Igd) == 1);
}

public sealed class FetchOtherUserInformationModel(KestruneCall call) : DomainModel(call)
{
    public Task<FetchOtherUserInformationResponse> FetchOtherUserInformation(UpdatablePolicy policy,
        FetchOtherUserInformationRequest request, CancellationToken cancellationToken) =>
        Post("/api/gto", new FetchOtherUserInformationPolicyBaseDomainDecorator(request, Encryptor, policy), cancellationToken);
}
