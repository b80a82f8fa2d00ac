using Shared.Utility;

namespace LocalBackend;

/// <summary>What a deployment decides. The defaults are those of the backend inside the game.</summary>
public sealed record BackendSettings
{
    /// <summary>Holds the backend's state file and the object storage.</summary>
    public required string DataFolder { get; init; }

    /// <summary>What the content build made for download.</summary>
    public string? DownloadFolder { get; init; }

    /// <summary>Pass phrase of the payload cipher; the client's has to be the same.</summary>
    public string ServerKey { get; init; } = Deployment.Get("backend.key");

    public int IvLength { get; init; } = 16;

    /// <summary>AES key and vector of the time that the session gate reads.</summary>
    public string TimeKeyHex { get; init; } = Deployment.Get("time.key");

    public string TimeIvHex { get; init; } = Deployment.Get("time.iv");

    /// <summary>Where the offer wall stands, the number that it gave the game, and the secret that signs its addresses.</summary>
    public string OfferWallHost { get; init; } = Deployment.Get("offers.address");

    public string OfferWallMediaId { get; init; } = Deployment.Get("offers.media");

    public string OfferWallKey { get; init; } = Deployment.Get("offers.key");

    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>Dates in answers stand in the game's own time, which the client reads without a zone.</summary>
    public TimeSpan GameTimeOffset { get; init; } = TimeSpan.FromHours(9);

    /// <summary>The hour of the game's time at which a new day begins.</summary>
    public int DayStartHour { get; init; } = 16;

    /// <summary>Whether a device that brings an account which nobody knows gets it anew. A server for many players refuses it.</summary>
    public bool TakesInStrangers { get; init; } = true;

    public int FriendLimit { get; init; } = 50;

    public int LikesForGift { get; init; } = 3;

    public int GiftsPerDay { get; init; } = 3;

    /// <summary>How many made-up players live in the town.</summary>
    public int Townsfolk { get; init; } = 320;
}
