/*
 * Serves four endpoints that all answer with the purse, as AccountOperations.WritePurse writes it.
 * Report only stores acquisitions, Receive looks them up by id and credits the purse, and Spend
 * takes from it. Each of the three checks the whole request before its first change, so a refusal
 * leaves nothing half booked; keep that order when adding a check.
 */
using System.Text.Json.Nodes;
using Kestrune;

namespace LocalBackend;

/// <summary>
/// Keeps the accounts of currencies and tickets. Free currency and tickets are first
/// reported and then received, each amount under its own id, which counts once.
/// </summary>
static class CurrencyOperations
{
    /// <summary>Larger amounts are refused, as no reward in the game is that large.</summary>
    const int MaxAcquiredAmount = 100_000;

    public static readonly Operation[] All =
    [
        new("/api/afc", Report, AccountOperations.WritePurse),
        new("/api/rvfc", Receive, AccountOperations.WritePurse, IsDurable: true),
        new("/api/sp", Spend, AccountOperations.WritePurse, IsPayment: true, IsDurable: true),
        new("/api/fsp", Respond: AccountOperations.WritePurse),
    ];

    static void Report(Exchange exchange)
    {
        // The array is built at once, so an unreadable element is refused before anything is
        // saved. A missing amount reads as 0 and is refused below, while a negative ticket id
        // becomes 0.
        var reported = exchange.Form.List(RequestParamKey.Afdl).Select(element => new Acquisition(
            element.Text("atd"), Form.Int(element, "am"), Math.Max(0, Form.Int(element, "tcd")), element.Text("rotd"),
            exchange.Now)).ToArray();
        if (Array.Exists(reported, entry => entry.Id.Length == 0 || entry.Amount is <= 0 or > MaxAcquiredAmount))
            throw new RefusedException(ErrorType.MasterValidationError, "no such reward is possible");
        var known = exchange.Data.Players.Acquisitions(exchange.Player);
        RefuseIfAny(ErrorType.AcquireCoinError, "acdt",
            reported.Where(entry => known.ContainsKey(entry.Id)).Select(entry => (entry.Id, known[entry.Id].At)));
        // The check against known ids can't find this case, as neither of the two entries is saved
        // yet.
        if (reported.DistinctBy(entry => entry.Id).Count() < reported.Length)
            throw new RefusedException(ErrorType.AcquireCoinError, "an id was reported twice at once");
        foreach (var entry in reported) exchange.Data.Players.Save(exchange.Player, entry);
    }

    /// <summary>
    /// The client names only ids; amount and ticket come from what Report stored. An id sent twice
    /// in one request is credited once.
    /// </summary>
    static void Receive(Exchange exchange)
    {
        var known = exchange.Data.Players.Acquisitions(exchange.Player);
        var ids = exchange.Form.List(RequestParamKey.Rvdl).Select(element => element.Text("atd")).Distinct().ToArray();
        if (Array.Find(ids, id => !known.ContainsKey(id)) is { } unknown)
            throw new RefusedException(ErrorType.ReceiveCoinError, $"nothing was reported as {unknown}");
        // One id that was already received refuses the whole request, and the details tell the
        // client which ones and when.
        RefuseIfAny(ErrorType.ReceiveCoinError, "rvdt",
            ids.Where(id => known[id].ReceivedAt is not null).Select(id => (id, known[id].ReceivedAt!.Value)));
        foreach (var id in ids)
        {
            exchange.Account.Purse.Add(known[id].Amount, known[id].TicketId);
            // Stores the date of receipt, by which a later request for the same id is refused.
            exchange.Data.Players.Save(exchange.Player, known[id] with { ReceivedAt = exchange.Now });
        }
    }

    static void Spend(Exchange exchange)
    {
        var form = exchange.Form;
        var account = exchange.Account;
        var purse = exchange.Account.Purse;
        var paid = form.BoundInt(RequestParamKey.Psp, account.UserId);
        var free = form.BoundInt(RequestParamKey.Fsp, account.UserId);
        var tickets = form.BoundInt(RequestParamKey.Tcsp, account.UserId);
        // The ticket id may be left out, and then counts as 0.
        var ticketId = form.Plain(RequestParamKey.Tcd).Length == 0 ? 0 : form.Int(RequestParamKey.Tcd);
        var isCovered = paid <= purse.Paid && free <= purse.Free && tickets <= purse.TicketCount(ticketId);
        // The signs need their own test: -5 would pass as covered, and subtracting it would raise
        // the balance.
        if (paid < 0 || free < 0 || tickets < 0 || !isCovered)
            throw new RefusedException(ErrorType.SpendCoinError, "the player doesn't have that much");
        purse.Paid -= paid;
        purse.Free -= free;
        // When no tickets are spent, the purse may have no entry under this id, so it isn't
        // touched.
        if (tickets > 0) purse.Tickets[ticketId] -= tickets;
    }

    /// <summary>
    /// Does nothing if the sequence is empty. Otherwise the details are a JSON array with each id
    /// and its date, under the key the caller gives.
    /// </summary>
    static void RefuseIfAny(ErrorType error, string dateKey, IEnumerable<(string Id, DateTime At)> settled)
    {
        var details = new JsonArray([.. settled.Select(entry => new JsonObject
            { ["atd"] = entry.Id, [dateKey] = GameClock.Text(entry.At) })]);
        if (details.Count > 0) throw new RefusedException(error, "already recorded", details.ToJsonString());
    }
}
