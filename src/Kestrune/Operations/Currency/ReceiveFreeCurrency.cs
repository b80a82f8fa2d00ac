namespace Kestrune;

/// <summary>Receives free currency that was reported before, by its ids.</summary>
public sealed record ReceiveFreeCurrencyRequest(IEnumerable<string>? FreeCurrencyIds);

public sealed record ReceiveFreeCurrencyResponse(
    string KestruneUserId,
    int PaidCurrencyAmount,
    int FreeCurrencyAmount,
    IReadOnlyList<TicketResponse> Tickets,
    string Token) : IBalanceResponse;

public sealed class ReceiveFreeCurrencyDomainDecorator(ReceiveFreeCurrencyRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, ReceiveFreeCurrencyRequest, ReceiveFreeCurrencyResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().User(Policy.UserId).Token(Policy.Token)
        .Secret(RequestParamKey.Rvdl, MarshalAcquireObjectsParam(Request.FreeCurrencyIds));

    protected override ReceiveFreeCurrencyResponse Read(Answer answer)
    {
        var balance = Balance.Read(answer);
        return new(answer.UserId, balance.Paid, balance.Free, balance.Tickets, answer.Token);
    }

    public static string MarshalAcquireObjectsParam(IEnumerable<string>? ids) => JsonPayload.Of(ids, (json, id) =>
    {
        json.WriteStartObject();
        json.WriteString("atd", id);
        json.WriteEndObject();
    });
}

public sealed class ReceiveFreeCurrencyModel(KestruneCall call) : DomainModel(call)
{
    public Task<ReceiveFreeCurrencyResponse> ReceiveFreeCurrency(UpdatablePolicy policy, ReceiveFreeCurrencyRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/rvfc", new ReceiveFreeCurrencyDomainDecorator(request, Encryptor, policy), cancellationToken);
}
