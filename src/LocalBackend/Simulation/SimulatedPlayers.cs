namespace LocalBackend;

/// <summary>
/// Generates the simulated players: always the same ones, calculated from a seed instead of stored.
/// They have teams and hideouts that fit their level, log in at their own hours and make progress.
/// </summary>
public static class SimulatedPlayers
{
    const int FirstId = 104_000_000;
    const int Seed = 44;

    /// <param name="began">The day on which the first real player registered. From then on, each simulated player makes progress at their own pace.</param>
    public static IEnumerable<Player> Create(int count, DateTime now, DateTime began)
    {
        var names = SimulatedNames.Shuffled(new Random(Seed)).GetEnumerator();
        for (var number = 0; number < count && names.MoveNext(); number++)
            yield return Create(FirstId + number * 7_919, names.Current, now, began);
    }

    /// <summary>Returns a random generator with a fixed seed for this player and topic, so that the results are always the same.</summary>
    internal static Random RandomFor(string id, int topic)
    {
        // Similar seeds would give similar numbers, so they are hashed first.
        var seed = (uint.Parse(id) * 31 + (uint)topic) * 0x9E3779B9;
        seed = (seed ^ (seed >> 16)) * 0x85EBCA6B;
        return new((int)(seed ^ (seed >> 13)));
    }

    internal static Courier[] TeamOf(Player player) => TeamOf(player.Id, player.Profile.Level);

    internal static Courier[] TeamOf(string id, int playerLevel)
    {
        var random = RandomFor(id, 1);
        var couriers = random.GetItems(Courier.All, Courier.All.Length * 3).Distinct().Take(playerLevel < 3 ? 4 : 6);
        // A courier's level runs ahead of the player's at first and levels off at the cap.
        var usual = 12 + playerLevel * 2.2;
        return
        [
            .. couriers.Select(courier =>
            {
                var breaks = random.Next(Math.Clamp(playerLevel / 10, 1, 5));
                var level = (int)Math.Clamp(usual * (0.8 + random.NextDouble() * 0.3), 1, Courier.LevelCap(courier) + breaks * 5);
                return new Courier(courier, level, breaks, random.Next(1, Math.Clamp(playerLevel / 6, 2, 6)));
            }),
        ];
    }

    static Player Create(int id, string name, DateTime now, DateTime began)
    {
        var random = RandomFor(id.ToString(), 0);
        // Many players have a low level, few a high one.
        var firstLevel = 2 + (int)(45 * Math.Pow(random.NextDouble(), 1.7));
        var title = random.Next(1, 16);
        var registeredAt = began.Date.AddDays(-firstLevel * 3 - random.Next(30)).AddMinutes(random.Next(1440));
        var lastLoginAt = now.AddMinutes(-random.Next(3, firstLevel < 8 ? 4_000 : 900));
        var likes = firstLevel * random.Next(2, 12);
        var career = new Career(id.ToString(), firstLevel, KeepsakeBonus: 0.9 + random.NextDouble() * 0.5, began);
        var level = career.LevelOn(now);
        var power = career.PowerOn(now);
        var face = TeamOf(career.Id, level)[0];
        return new Player
        {
            Id = career.Id,
            Career = career,
            RegisteredAt = registeredAt,
            LastLoginAt = lastLoginAt,
            LikeCount = likes,
            Profile = Profile.Newcomer with
            {
                Nickname = name,
                Level = level,
                Title = title,
                Thumbnail = $"{face.Id}_r{face.Rarity}",
                DeckPower = power,
                HighestDeckPower = power + random.Next(power / 10),
                MaxTotalPower = power * 2,
                RoomPower = firstLevel * random.Next(200, 900),
                IsRoomEdited = true,
            },
        };
    }
}
