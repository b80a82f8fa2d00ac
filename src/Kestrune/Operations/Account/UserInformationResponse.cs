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
            answer.UserId,
            balance.Paid,
            balance.Free,
            balance.Tickets,
            answer.Token,
            answer.Plain(ResponseParamKey.Usid),
            answer.Secret(ResponseParamKey.Ncn),
            answer.Date(ResponseParamKey.Lgt),
            answer.Date(ResponseParamKey.Gst),
            answer.Secret(ResponseParamKey.Thb),
            answer.Int(ResponseParamKey.Lv),
            answer.Int(ResponseParamKey.Elm),
            answer.Int(ResponseParamKey.Dcp),
            answer.Int(ResponseParamKey.Trp),
            answer.Int(ResponseParamKey.Gdc),
            answer.Int(ResponseParamKey.Frc),
            answer.Int(ResponseParamKey.Frl),
            answer.OptionalList(ResponseParamKey.Cpsl, CompensationResponseHelper.MarshalCompensation) ?? [],
            answer.OptionalList(ResponseParamKey.Rowrdl, OfferWallRewardResponseHelper.MarshalOfferWallReward) ?? [],
            answer.OptionalList(ResponseParamKey.Otspl, ExternalPaymentRewardResponseHelper.MarshalExternalPaymentReward) ?? []);
    }
}
