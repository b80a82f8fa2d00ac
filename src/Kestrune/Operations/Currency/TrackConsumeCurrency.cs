namespace Kestrune;

/// <summary>Spends currency and tickets, and reports what they bought.</summary>
/// <param name="TicketId">0 when no ticket is spent.</param>
public sealed record TrackConsumeCurrencyRequest(
    int SpendPaidCurrencyAmount,
    int SpendFreeCurrencyAmount,
    int SpendTicketAmount,
    int TicketId,
    int ValidateId,
    string RouteId,
    int AddObjectAmount,
    IEnumerable<(string ObjectId, int Amount)>? AcquireObjects);

public sealed record TrackConsumeCurrencyResponse(
    string KestruneUserId,
    int PaidCurrencyAmount,
    int FreeCurrencyAmount,
    IReadOnlyList<TicketResponse> Tickets,
    string Token) : IBalanceResponse;

public sealed class TrackConsumeCurrencyDomainDecorator(TrackConsumeCurrencyRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, TrackConsumeCurrencyRequest, TrackConsumeCurrencyResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form)
    {
        form.Json().User(Policy.UserId).Token(Policy.Token)
            .Bound(RequestParamKey.Psp, Policy.UserId, Request.SpendPaidCurrencyAmount)
            .Bound(RequestParamKey.Fsp, Policy.UserId, Request.SpendFreeCurrencyAmount)
            .Bound(RequestParamKey.Tcsp, Policy.UserId, Request.SpendTicketAmount);
        if (Request.TicketId > 0) form.Secret(RequestParamKey.Tcd, Request.TicketId);
        form.Secret(RequestParamKey.Otd, Request.ValidateId)
            .Secret(RequestParamKey.Am, Request.AddObjectAmount)
            .Secret(RequestParamKey.Rotd, Request.RouteId)
            .Secret(RequestParamKey.Odl, MarshalAcquireObjectsParam(Request.AcquireObjects));
    }

    protected override TrackConsumeCurrencyResponse Read(Answer answer)
    {
        var balance = Balance.Read(answer);
        return new(answer.UserId, balance.Paid, balance.Free, balance.Tickets, answer.Token);
    }

    public static string MarshalAcquireObjectsParam(IEnumerable<(string ObjectId, int Amount)>? objects) =>
        AcquiredObjects.Marshal(objects);
}

public sealed class TrackConsumeCurrencyModel(KestruneCall call) : DomainModel(call)
{
    public Task<TrackConsumeCurrencyResponse> TrackConsumeCurrency(
        UpdatablePolicy policy, TrackConsumeCurrencyRequest request, CancellationToken cancellationToken) =>
        Post("/api/sp", new TrackConsumeCurrencyDomainDecorator(request, Encryptor, policy), cancellationToken);
}
