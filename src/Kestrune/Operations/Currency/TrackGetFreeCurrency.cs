/*
 * Reports currency and tickets gained in play and hands back the balance found in the answer.
 * TrackGetFreeCurrency wraps policy and request in a decorator and posts it. During the send, Fill
 * packs the gains into one JSON string and adds it as a secret beside the session values; once the
 * answer is in, Read takes the balance and the session values from it.
 */
namespace Kestrune;

/// <summary>Reports free currency and tickets earned in play, each under an id of its own.</summary>
public sealed record TrackGetFreeCurrencyRequest(
    IEnumerable<(string RequestId, int Amount, int ItemId, int TicketId, string RouteId)>? AcquireObjects);

public sealed record TrackGetFreeCurrencyResponse(
    string KestruneUserId,
    int PaidCurrencyAmount,
    int FreeCurrencyAmount,
    IReadOnlyList<TicketResponse> Tickets,
    string Token) : IBalanceResponse;

public sealed class TrackGetFreeCurrencyDomainDecorator(TrackGetFreeCurrencyRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, TrackGetFreeCurrencyRequest, TrackGetFreeCurrencyResponse>(request, encryptor, policy)
{
    protected override void Fill(RequestForm form) => form.Json().User(Policy.UserId).Token(Policy.Token)
        .Secret(RequestParamKey.Afdl, MarshalAcquireObjectsParam(Request.AcquireObjects));

    protected override TrackGetFreeCurrencyResponse Read(Answer answer)
    {
        var balance = Balance.Read(answer);
        return new(answer.UserId, balance.Paid, balance.Free, balance.Tickets, answer.Token);
    }

    /// <summary>
    /// Writes an entry as an object with short keys, and leaves a null list to JsonPayload.Of. The
    /// entry ("a", 5, 2, 0, "r") gives atd "a", am 5, itd 2 and rotd "r".
    /// </summary>
    public static string MarshalAcquireObjectsParam(
        IEnumerable<(string RequestId, int Amount, int ItemId, int TicketId, string RouteId)>? objects) =>
        JsonPayload.Of(objects, (json, acquired) =>
        {
            json.WriteStartObject();
            json.WriteString("atd", acquired.RequestId);
            json.WriteNumber("am", acquired.Amount);
            json.WriteNumber("itd", acquired.ItemId);
            json.WriteString("rotd", acquired.RouteId);
            // An id of 0 or less stands for no ticket, so the key is left out; an id of 7 adds tcd
            // 7.
            if (acquired.TicketId > 0) json.WriteNumber("tcd", acquired.TicketId);
            json.WriteEndObject();
        });
}

public sealed class TrackGetFreeCurrencyModel(KestruneCall call) : DomainModel(call)
{
    public Task<TrackGetFreeCurrencyResponse> TrackGetFreeCurrency(UpdatablePolicy policy, TrackGetFreeCurrencyRequest request,
        CancellationToken cancellationToken) =>
        Post("/api/afc", new TrackGetFreeCurrencyDomainDecorator(request, Encryptor, policy), cancellationToken);
}
