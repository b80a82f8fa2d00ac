namespace LocalBackend;

/// <summary>Free currency or tickets that the game has reported; they reach the purse when the player receives them.</summary>
public sealed record Acquisition(string Id, int Amount, int TicketId, string Route, DateTime At, DateTime? ReceivedAt = null);
