using System.Text.Json.Serialization;

namespace LocalBackend;

/// <summary>What the backend keeps about a real player. Saved as one document.</summary>
public sealed class Account
{
    const int MaxRememberedRequests = 128;

    public required string UserId { get; init; }

    /// <summary>
    /// Hashes of the login tokens, so that nobody who reads the file can log in with them. When the account moves to
    /// another device, that device's tokens are appended. Its first login removes those of the old device.
    /// </summary>
    public List<string> LoginTokens { get; init; } = [];

    /// <summary>The session token. It isn't stored: after a restart of the backend, clients log in again.</summary>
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

    /// <summary>The latest requests that were carried out, so that a repeated one isn't carried out again.</summary>
    public Queue<string> DoneRequests { get; init; } = new();

    /// <summary>The latest payments. Kept apart, so that other requests don't push them out: a client may repeat a payment after days.</summary>
    public Queue<string> DonePayments { get; init; } = new();

    /// <summary>Purchases in the platform's store.</summary>
    public HashSet<string> Transactions { get; init; } = [];

    /// <summary>The time up to which visits and friend requests of simulated players have been calculated.</summary>
    public DateTime CaughtUpUntil { get; set; }

    /// <summary>Removes a deleted player, who would otherwise take up a place among the friends.</summary>
    /// <returns>Whether there was anything to remove.</returns>
    public bool Forget(string playerId) => Bonds.Remove(playerId) | Likes.Forget(playerId);

    public bool HasDone(string? request, bool isPayment = false) =>
        request is not null && (isPayment ? DonePayments : DoneRequests).Contains(request);

    public void MarkDone(string? request, bool isPayment = false)
    {
        if (request is null) return;
        var done = isPayment ? DonePayments : DoneRequests;
        done.Enqueue(request);
        if (done.Count > MaxRememberedRequests) done.Dequeue();
    }
}
