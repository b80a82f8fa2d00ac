namespace Kestrune;

/// <summary>Tells the backend the player's profile and the figures that other players see.</summary>
public sealed record UpdateUserInformationRequest(
    string Nickname,
    int MaxTotalPower,
    string Thumbnail,
    int Level,
    int Title,
    int DeckPower,
    int HighestDeckPower,
    int RoomPower,
    bool IsRoomEdited,
    int CreditAgeLimitType);

public sealed record UpdateUserInformationResponse : UserInformationResponse
{
    public UpdateUserInformationResponse(UserInformationResponse account) : base(account)
    {
    }
}

public sealed class UpdateUserInformationDomainDecorator(UpdateUserInformationRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, UpdateUserInformationRequest, UpdateUserInformationResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().Token(Policy.Token).User(Policy.UserId)
        .Secret(RequestParamKey.Ncn, Request.Nickname)
        .Secret(RequestParamKey.Bpd, Request.MaxTotalPower)
        .Secret(RequestParamKey.Thb, Request.Thumbnail)
        .Secret(RequestParamKey.Lv, Request.Level)
        .Secret(RequestParamKey.Elm, Request.Title)
        .Secret(RequestParamKey.Dcp, Request.DeckPower)
        .Secret(RequestParamKey.Trp, Request.HighestDeckPower)
        .Secret(RequestParamKey.Rmp, Request.RoomPower)
        .Secret(RequestParamKey.Ire, Request.IsRoomEdited ? 1 : 0)
        .Secret(RequestParamKey.Clt, Request.CreditAgeLimitType);

    protected override UpdateUserInformationResponse Read(Answer answer) =>
        new(UserInformationResponseHelper.MarshalUserInformation(answer));
}

public sealed class UpdateUserInformationModel(KestruneCall call) : DomainModel(call)
{
    public Task<UpdateUserInformationResponse> UpdateUserInformation(UpdatablePolicy policy, UpdateUserInformationRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/stu", new UpdateUserInformationDomainDecorator(request, Encryptor, policy), cancellationToken);
}
