namespace LocalBackend;

public sealed record Like(string Id, string From, DateTime At);

/// <summary>Likes received, likes given today and the gifts taken for them.</summary>
public sealed class LikeBook
{
    const int MaxReceived = 100;

    public List<Like> Received { get; init; } = [];

    /// <summary>The last day on which this player gave a like, by the id of the player who got it.</summary>
    public Dictionary<string, int> GivenOn { get; init; } = [];

    /// <summary>The day that <see cref="GiftsTaken"/> is about.</summary>
    public int GiftDay { get; set; }
    public int GiftsTaken { get; set; }

    /// <summary>Gifts that were earned on earlier days and not taken.</summary>
    public int GiftsKept { get; set; }

    public void Add(Like like)
    {
        Received.Insert(0, like);
        if (Received.Count > MaxReceived) Received.RemoveAt(MaxReceived);
    }

    public bool Forget(string playerId) => GivenOn.Remove(playerId) | Received.RemoveAll(like => like.From == playerId) > 0;
}
