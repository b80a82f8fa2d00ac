namespace Kestrune;

/// <summary>An answer that includes the player's current balances.</summary>
public interface IBalanceResponse : ISessionResponse
{
    int PaidCurrencyAmount { get; }
    int FreeCurrencyAmount { get; }
    IReadOnlyList<TicketResponse> Tickets { get; }
}

readonly record struct Balance(int Paid, int Free, IReadOnlyList<TicketResponse> Tickets)
{
    public static Balance Read(Answer answer) => new(
        answer.Bound(ResponseParamKey.Cn).ToInt(),
        answer.Bound(ResponseParamKey.Fcn).ToInt(),
        answer.OptionalList(ResponseParamKey.Tcn, TicketResponseHelper.MarshalTicket) ?? []);
}
