using System.Text.Json.Serialization;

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

    /// <summary>What a made-up player's scores follow from. It doesn't grow with the team, or places in rankings would become dearer.</summary>
    [JsonIgnore]
    public int Strength { get; set; }

    /// <summary>Absent for made-up players.</summary>
    public Account? Account { get; set; }
}
