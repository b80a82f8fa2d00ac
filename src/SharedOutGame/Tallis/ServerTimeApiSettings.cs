namespace SharedOutGame.Tallis;

/// <summary>The address that tells the server's time, and how to read its answer.</summary>
/// <param name="BlockSizeFactor">0 if the time isn't encrypted.</param>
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
