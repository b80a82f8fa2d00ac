namespace LocalBackend;

/// <summary>Anybody who can be visited: a real player, who has an account, or a simulated one.</summary>
public sealed class Player
{
    /// <summary>The id that players show each other.</summary>
    public required string Id { get; init; }

    public Profile Profile { get; set; } = Profile.Newcomer;
    public DateTime RegisteredAt { get; set; }
    public DateTime LastLoginAt { get; set; }
    public int LikeCount { get; set; }

    /// <summary>Null for real players.</summary>
    internal Career? Career { get; init; }

    /// <summary>Null for simulated players.</summary>
    public Account? Account { get; set; }
}
