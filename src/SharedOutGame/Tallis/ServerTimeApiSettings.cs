namespace SharedOutGame.Tallis;

/// <summary>Where the server's time is to be had and how its answer reads.</summary>
/// <param name="BlockSizeFactor">0 when the time isn't enciphered.</param>
/// <param name="TimeOffset">Added to the time received.</param>
public sealed record ServerTimeApiSettings(
    string Url,
    string MaintenanceTypeKey,
    string MaintenanceWordingKey,
    string ServerTimeKey,
    int BlockSizeFactor,
    string KeyHex,
    string IvHex,
    TimeSpan TimeOffset);
