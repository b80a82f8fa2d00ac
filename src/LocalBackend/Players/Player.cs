namespace LocalBackend;

/// <summary>Anybody who can be visited: made-up townsfolk have no account, players have one.</summary>
public sealed class Player
{
    /// <summary>The id that players show each other.</summary>
    public required string Id { get; init; }

    public Profile Profile { get; set; } = Profile.Newcomer;
    public DateTime RegisteredAt { get; set; }
    public DateTime LastLoginAt { get; set; }
    public int LikeCount { get; set; }

    /// <summary>Only made-up players have one.</summary>
    internal Career? Career { get; init; }

    /// <summary>Absent for made-up players.</summary>
    public Account? Account { get; set; }
}
