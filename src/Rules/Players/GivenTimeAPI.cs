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

    /// <param name="since">When it was last counted. If this is in the future, it was recorded while the clock was wrong, and counting restarts now.</param>
    /// <returns>The time from which to count. It can be in the future.</returns>
    public static long Begin(string purpose, long since, long now) => Math.Max(Math.Min(since, now), Find(purpose)?.GivenUntil ?? 0);

    /// <summary>Records up to which time something was granted. Call it in the transaction that grants it.</summary>
    public static void Note(string purpose, long until)
    {
        if (Find(purpose) is { } row) Store.Change(row, given => given.GivenUntil = Math.Max(given.GivenUntil, until));
        else Store.Add(new PlayerGivenTimeRecord { Purpose = purpose, GivenUntil = until });
    }

    static PlayerGivenTimeRecord? Find(string purpose) => Player.PlayerGivenTimeList.Find(row => row.Purpose == purpose);
}
