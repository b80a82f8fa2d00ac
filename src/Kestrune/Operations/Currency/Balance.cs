namespace Kestrune;

/// <summary>The player's currencies after an operation that moved them.</summary>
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
