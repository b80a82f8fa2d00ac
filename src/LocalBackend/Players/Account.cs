using System.Text.Json.Serialization;

namespace LocalBackend;

/// <summary>What the backend keeps for a player who plays. Saved as one document.</summary>
public sealed class Account
{
    const int LatestRequests = 128;

    public required string UserId { get; init; }

    /// <summary>
    /// Their fingerprints: whoever reads the stored book can't log in with them. After a move the new device's stand behind the old
    /// one's, which go when the new device first logs in.
    /// </summary>
    public List<string> LoginTokens { get; init; } = [];

    /// <summary>Of the session. It isn't stored: when the backend starts anew, clients log in again.</summary>
    [JsonIgnore]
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

    /// <summary>Somebody has gone for good, and would keep a place among the friends that nobody else could take.</summary>
    /// <returns>False when they have never met.</returns>
    public bool Forget(string playerId) => Bonds.Remove(playerId) | Likes.Forget(playerId);

    public bool HasDone(string? request, bool isPayment = false) =>
        request is not null && (isPayment ? DonePayments : DoneRequests).Contains(request);

    public void MarkDone(string? request, bool isPayment = false)
    {
        if (request is null) return;
        var done = isPayment ? DonePayments : DoneRequests;
        done.Enqueue(request);
        if (done.Count > LatestRequests) done.Dequeue();
    }
}
