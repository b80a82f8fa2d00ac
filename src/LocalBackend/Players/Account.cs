namespace LocalBackend;

/// <summary>What the backend keeps for a player who plays. Saved as one document.</summary>
public sealed class Account
{
    private const int LatestRequests = 128;

    public required string UserId { get; init; }

    /// <summary>One for each installation that the account has moved through.</summary>
    public List<string> LoginTokens { get; init; } = [];

    public string Token { get; set; } = "";
    public int PlatformId { get; set; }
    public int Language { get; set; }
    public bool IsOverSixteen { get; set; }
    public int CreditAgeLimitType { get; set; }
    public DateTime? DeletionRequestedAt { get; set; }

    public Purse Purse { get; set; } = new();
    public Dictionary<string, Bond> Bonds { get; init; } = [];
    public LikeBook Likes { get; init; } = new();
    public List<Grant> Grants { get; init; } = [];

    /// <summary>The latest requests that were carried out, so that a repeated one is not booked again.</summary>
    public Queue<string> DoneRequests { get; init; } = new();

    /// <summary>Kept apart, so that other requests don't push them out: a client may ask again after days.</summary>
    public Queue<string> DonePayments { get; init; } = new();

    /// <summary>Purchases in the platform's store.</summary>
    public HashSet<string> Transactions { get; init; } = [];

    /// <summary>Until when the town's life has reached this player.</summary>
    public DateTime CaughtUpUntil { get; set; }

    public bool HasDone(string? request) => request != null && (DoneRequests.Contains(request) || DonePayments.Contains(request));

    public void MarkDone(string? request, bool isPayment = false)
    {
        if (request == null)
        {
            return;
        }
        var done = isPayment ? DonePayments : DoneRequests;
        done.Enqueue(request);
        if (done.Count > LatestRequests)
        {
            done.Dequeue();
        }
    }
}
