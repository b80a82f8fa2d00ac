namespace Kestrune;

/// <summary>The player's own account: balances, profile, social counters and grants that wait to be claimed.</summary>
public record UserInformationResponse(
    string KestruneUserId,
    int PaidCurrencyAmount,
    int FreeCurrencyAmount,
    IReadOnlyList<TicketResponse> Tickets,
    string Token,
    string DisplayableUserId,
    string Nickname,
    DateTime LastLoginAt,
    DateTime UserFirstRegisteredAt,
    string Thumbnail,
    int Level,
    int Title,
    int DeckPower,
    int HighestDeckPower,
    int GoodCount,
    int FriendCount,
    int FriendCountMax,
    IReadOnlyList<CompensationResponse> Compensations,
    IReadOnlyList<OfferWallRewardResponse> OfferWallRewards,
    IReadOnlyList<ExternalPaymentRewardResponse> ExternalPaymentRewards) : IBalanceResponse;

public static class UserInformationResponseHelper
{
    public static UserInformationResponse MarshalUserInformation(Answer answer)
    {
        var balance = Balance.Read(answer);
        return new(
            KestruneUserId: answer.UserId,
            PaidCurrencyAmount: balance.Paid,
            FreeCurrencyAmount: balance.Free,
            Tickets: balance.Tickets,
            Token: answer.Token,
            DisplayableUserId: answer.Plain(ResponseParamKey.Usid),
            Nickname: answer.Secret(ResponseParamKey.Ncn),
            LastLoginAt: answer.Date(ResponseParamKey.Lgt),
            UserFirstRegisteredAt: answer.Date(ResponseParamKey.Gst),
            Thumbnail: answer.Secret(ResponseParamKey.Thb),
            Level: answer.Int(ResponseParamKey.Lv),
            Title: answer.Int(ResponseParamKey.Elm),
            DeckPower: answer.Int(ResponseParamKey.Dcp),
            HighestDeckPower: answer.Int(ResponseParamKey.Trp),
            GoodCount: answer.Int(ResponseParamKey.Gdc),
            FriendCount: answer.Int(ResponseParamKey.Frc),
            FriendCountMax: answer.Int(ResponseParamKey.Frl),
            Compensations: answer.OptionalList(ResponseParamKey.Cpsl, CompensationResponseHelper.MarshalCompensation) ?? [],
            OfferWallRewards: answer.OptionalList(ResponseParamKey.Rowrdl, OfferWallRewardResponseHelper.MarshalOfferWallReward) ?? [],
            ExternalPaymentRewards: answer.OptionalList(ResponseParamKey.Otspl,
                ExternalPaymentRewardResponseHelper.MarshalExternalPaymentReward) ?? []);
    }
}
