/*
 * Adds amounts to a player's balances, where a positive ticket id selects that ticket's count and
 * zero or less the free currency.
 */
namespace LocalBackend;

/// <summary>Currencies and tickets. Only the backend changes them.</summary>
public sealed class Purse
{
    public const int MaxAmount = 999_999_999;

    public int Paid { get; set; }
    public int Free { get; set; }
    public Dictionary<int, int> Tickets { get; init; } = [];

    public int TicketCount(int ticketId) => Tickets.GetValueOrDefault(ticketId);

    public void Add(int amount, int ticketId)
    {
        if (ticketId > 0) Tickets[ticketId] = Sum(TicketCount(ticketId), amount);
        else Free = Sum(Free, amount);
    }

    public void AddPaid(int amount) => Paid = Sum(Paid, amount);

    /// <summary>
    /// Adds as long, so 999,999,999 + 2,000,000,000 can't wrap round and gives MaxAmount.
    /// </summary>
    static int Sum(int held, int amount) => (int)Math.Min(MaxAmount, (long)held + amount);
}
