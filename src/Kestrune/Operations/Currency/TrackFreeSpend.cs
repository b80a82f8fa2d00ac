namespace Kestrune;

/// <summary>Reports what the player got from a purchase that cost no currency.</summary>
public sealed record TrackFreeSpendRequest(int ValidateId, string RouteId, int AddObjectAmount,
    IEnumerable<(string ObjectId, int Amount)>? AcquireObjects);

public sealed record TrackFreeSpendResponse(
    string KestruneUserId,
    int PaidCurrencyAmount,
    int FreeCurrencyAmount,
    IReadOnlyList<TicketResponse> Tickets,
    string Token) : IBalanceResponse;

public sealed class TrackFreeSpendDomainDecorator(TrackFreeSpendRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, TrackFreeSpendRequest, TrackFreeSpendResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().User(Policy.UserId).Token(Policy.Token)
        .Secret(RequestParamKey.Otd, Request.ValidateId)
        .Secret(RequestParamKey.Am, Request.AddObjectAmount)
        .Secret(RequestParamKey.Rotd, Request.RouteId)
        .Secret(RequestParamKey.Odl, MarshalAcquireObjectsParam(Request.AcquireObjects));

    protected override TrackFreeSpendResponse Read(Answer answer)
    {
        var balance = Balance.Read(answer);
        return new(answer.UserId, balance.Paid, balance.Free, balance.Tickets, answer.Token);
    }

    public static string MarshalAcquireObjectsParam(IEnumerable<(string ObjectId, int Amount)>? objects) =>
        AcquiredObjects.Marshal(objects);
}

public sealed class TrackFreeSpendModel(KestruneCall call) : DomainModel(call)
{
    public Task<TrackFreeSpendResponse> TrackFreeSpend(UpdatablePolicy policy, TrackFreeSpendRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/fsp", new TrackFreeSpendDomainDecorator(request, Encryptor, policy), cancellationToken);
}
