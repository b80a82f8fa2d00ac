namespace Ostra;

/// <summary>
/// What comes back with time comes once for each moment. Whoever's clock was ahead has got what later moments would have brought: when
/// it is right again, that much doesn't come a second time, and nobody waits for anything else.
/// </summary>
public static class GivenTimeAPI
{
    public const string Stamina = "stamina", CouriersPresents = "couriers' presents";

    public static string RideOf(int idleId) => $"ride {idleId}";
    public static string SpeedUpsOf(int idleId) => $"speed-ups {idleId}";

    /// <param name="since">When it was counted last. A moment that lies ahead was noted while the clock was wrong: counting begins
    /// now.</param>
    /// <returns>The moment from which on time counts. It may lie ahead.</returns>
    public static long Begin(string purpose, long since, long now) => Math.Max(Math.Min(since, now), Find(purpose)?.GivenUntil ?? 0);

    /// <summary>Belongs into the step that gives it.</summary>
    public static void Note(string purpose, long until)
    {
        if (Find(purpose) is { } row) Store.Change(row, given => given.GivenUntil = Math.Max(given.GivenUntil, until));
        else Store.Add(new PlayerGivenTimeRecord { Purpose = purpose, GivenUntil = until });
    }

    static PlayerGivenTimeRecord? Find(string purpose) => Player.PlayerGivenTimeList.Find(row => row.Purpose == purpose);
}
