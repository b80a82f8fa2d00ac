using Shared.Utility;

namespace LocalBackend;

/// <summary>Settings that depend on the deployment. The defaults are those of the backend inside the game.</summary>
public sealed record BackendSettings
{
    /// <summary>Holds the backend's state file, its log and the object storage.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The folder with what the content build made for download. Null if there is nothing to download here.</summary>
    public string? DownloadFolder { get; init; }

    /// <summary>Pass phrase of the payload cipher; the client's has to be the same.</summary>
    public string ServerKey { get; init; } = Deployment.Get("backend.key");

    public int IvLength { get; init; } = 16;

    /// <summary>AES key and initialisation vector with which the server time is encrypted.</summary>
    public string TimeKeyHex { get; init; } = Deployment.Get("time.key");

    public string TimeIvHex { get; init; } = Deployment.Get("time.iv");

    /// <summary>The offer wall's address, the id that it gave the game, and the secret that signs links to it.</summary>
    public string OfferWallHost { get; init; } = Deployment.Get("offers.address");

    public string OfferWallMediaId { get; init; } = Deployment.Get("offers.media");

    public string OfferWallKey { get; init; } = Deployment.Get("offers.key");

    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>The difference between the game's time and UTC. Dates in answers are in the game's time, without a time zone.</summary>
    public TimeSpan GameTimeOffset { get; init; } = TimeSpan.FromHours(9);

    /// <summary>The hour of the game's time at which a new day begins.</summary>
    public int DayStartHour { get; init; } = 16;

    /// <summary>
    /// Whether a login with credentials that the backend doesn't know creates the account again. A server for many players must refuse it.
    /// </summary>
    public bool RestoresLostAccounts { get; init; } = true;

    public int FriendLimit { get; init; } = 50;

    public int LikesForGift { get; init; } = 3;

    public int GiftsPerDay { get; init; } = 3;

    /// <summary>How many players the backend simulates, so that a new player finds others to visit.</summary>
    public int SimulatedPlayerCount { get; init; } = 320;
}
