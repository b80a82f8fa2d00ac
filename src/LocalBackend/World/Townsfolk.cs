namespace LocalBackend;

/// <summary>
/// The made-up players: always the same ones, worked out from a number instead of stored. They have teams and hideouts
/// that fit their level, log in at their own hours and get on with their own lives.
/// </summary>
public static class Townsfolk
{
    const int FirstId = 104_000_000;
    const int Seed = 44;

    // Whoever plays every day is at level 23 after a month, and at 40 after three.
    const double LevelOfFirstDay = 4.2;
    const int HighestLevel = 100;

    /// <param name="began">The day on which the first player came to town. From then on everybody gets on, at a pace of their own.</param>
    public static IEnumerable<Player> Create(int count, DateTime now, DateTime began)
    {
        var names = Names.Shuffled(new Random(Seed)).GetEnumerator();
        for (var number = 0; number < count && names.MoveNext(); number++)
            yield return Create(FirstId + number * 7_919, names.Current, now, began);
    }

    /// <summary>The more of them somebody has, the longer the next one takes.</summary>
    static int LevelAfter(double days, int startLevel) =>
        (int)Math.Min(HighestLevel, LevelOfFirstDay * Math.Sqrt(days + Math.Pow((startLevel + .5) / LevelOfFirstDay, 2)));

    /// <summary>Everything about one of them can be asked for again at any time and comes out alike.</summary>
    internal static Random RandomFor(string id, int topic)
    {
        // Neighbouring seeds give neighbouring numbers, so they are scattered first.
        var seed = (uint.Parse(id) * 31 + (uint)topic) * 0x9E3779B9;
        seed = (seed ^ (seed >> 16)) * 0x85EBCA6B;
        return new((int)(seed ^ (seed >> 13)));
    }

    internal static Courier[] TeamOf(Player player)
    {
        var random = RandomFor(player.Id, 1);
        var couriers = random.GetItems(Courier.All, Courier.All.Length * 3).Distinct().Take(player.Profile.Level < 3 ? 4 : 6);
        // A courier's level runs ahead of the player's at first and levels off at the cap.
        var usual = 12 + player.Profile.Level * 2.2;
        return
        [
            .. couriers.Select(id =>
            {
                var breaks = random.Next(Math.Clamp(player.Profile.Level / 10, 1, 5));
                var level = (int)Math.Clamp(usual * (0.8 + random.NextDouble() * 0.3), 1, Courier.LevelCap(id) + breaks * 5);
                return new Courier(id, level, breaks, random.Next(1, Math.Clamp(player.Profile.Level / 6, 2, 6)));
            }),
        ];
    }

    static Player Create(int id, string name, DateTime now, DateTime began)
    {
        var random = RandomFor(id.ToString(), 0);
        // Many are new, few have seen it all.
        var level = 2 + (int)(45 * Math.Pow(random.NextDouble(), 1.7));
        var player = new Player
        {
            Id = id.ToString(),
            Profile = Profile.Newcomer with { Nickname = name, Level = level, Title = random.Next(1, 16) },
            RegisteredAt = began.Date.AddDays(-level * 3 - random.Next(30)).AddMinutes(random.Next(1440)),
            LastLoginAt = now.AddMinutes(-random.Next(3, level < 8 ? 4_000 : 900)),
            LikeCount = level * random.Next(2, 12),
        };
        // With the time keepsakes bring as much again as the couriers have themselves.
        var keepsakes = 1 + (0.9 + random.NextDouble() * 0.5) * Math.Min(1, level / 20.0);
        player.Strength = (int)(TeamOf(player).Sum(courier => courier.Power) * keepsakes);
        var daysPlayed = (now - began).TotalDays * RandomFor(player.Id, 5).NextDouble();
        player.Profile = player.Profile with { Level = LevelAfter(daysPlayed, level) };
        var team = TeamOf(player);
        var power = (int)(team.Sum(courier => courier.Power) * keepsakes);
        player.Profile = player.Profile with
        {
            Thumbnail = $"{team[0].Id}_r{team[0].Rarity}",
            DeckPower = power,
            HighestDeckPower = power + random.Next(power / 10),
            MaxTotalPower = power * 2,
            RoomPower = level * random.Next(200, 900),
            IsRoomEdited = true,
        };
        return player;
    }
}
