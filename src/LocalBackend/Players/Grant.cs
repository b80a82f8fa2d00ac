namespace LocalBackend;

public enum GrantKind
{
    Compensation,
    OfferWall,
    ExternalPayment,
}

/// <summary>Something that waits in the account until the player claims it.</summary>
public sealed record Grant(
    GrantKind Kind,
    string Id,
    string Message,
    int ItemType,
    int ItemId,
    int ItemAmount,
    int ValidateId,
    DateTime Start,
    DateTime End,
    int Price = 0)
{
    public DateTime? ClaimedAt { get; init; }
}
