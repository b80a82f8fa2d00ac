namespace Ostra;

/// <summary>
/// For things that accumulate with time, such as stamina: makes sure that no period of time is granted twice. If the device's clock was
/// ahead, the player has already received something for later hours. When the clock is right again, these hours don't count a second time.
/// </summary>
public static class GivenTimeAPI
{
    public const string Stamina = "stamina", CouriersPresents = "couriers' presents";

    public static string RideOf(int idleId) => $"ride {idleId}";
    public static string SpeedUpsOf(int idleId) => $"speed-ups {idleId}";

    /// <param name="since">When time was last counted. If this is in the future, the clock was wrong, and <paramref name="now"/> is used.</param>
    /// <returns>The time from which to count. It is in the future if the time until then has already been granted.</returns>
    public static long Begin(string purpose, long since, long now) => Math.Max(Math.Min(since, now), Find(purpose)?.GivenUntil ?? 0);

    /// <summary>Records up to which time something was granted. Call it in the transaction that grants it.</summary>
    public static void MarkGiven(string purpose, long until)
    {
        if (Find(purpose) is { } row) Store.Change(row, given => given.GivenUntil = Math.Max(given.GivenUntil, until));
        else Store.Add(new PlayerGivenTimeRecord { Purpose = purpose, GivenUntil = until });
    }

    static PlayerGivenTimeRecord? Find(string purpose) => Player.PlayerGivenTimeList.Find(row => row.Purpose == purpose);
}
