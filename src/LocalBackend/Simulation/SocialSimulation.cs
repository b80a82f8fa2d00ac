namespace LocalBackend;

/// <summary>
/// Calculates what the simulated players do to a real one: they visit and like the hideout, send friend requests, and
/// answer requests after a while. This is done for the time that has passed whenever the player looks.
/// </summary>
public sealed class SocialSimulation(PlayerRepository players, BackendSettings settings, GameClock clock)
{
    const double LikesPerHour = 0.25;
    /// <summary>The room power with which a hideout gets twice as many visitors.</summary>
    const double PopularRoomPower = 1_200_000;
    const double RequestsPerHour = 0.02;
    const int MaxOpenRequests = 5;
    static readonly TimeSpan MaxSimulatedTime = TimeSpan.FromDays(2);

    /// <summary>Sends a new player two friend requests at once.</summary>
    public void SendFirstRequests(Player player, DateTime now)
    {
        var beginners = Strangers(player).OrderBy(other => other.Profile.Level).Take(40);
        foreach (var neighbour in beginners.OrderBy(_ => Random.Shared.Next()).Take(2))
            player.Account!.Bonds[neighbour.Id] = new(BondKind.WasAsked, now);
    }

    /// <summary>Simulates the time since the last call.</summary>
    public void CatchUp(Player player, DateTime now)
    {
        var account = player.Account!;
        if (account.CaughtUpUntil > now)
        {
            account.CaughtUpUntil = now;   // the clock was ahead then
        }
        var from = account.CaughtUpUntil > now - MaxSimulatedTime ? account.CaughtUpUntil : now - MaxSimulatedTime;
        var hours = (now - from).TotalHours;
        if (hours < 1 / 60.0 || players.Simulated.Count == 0) return;
        account.CaughtUpUntil = now;
        AnswerRequests(account, now);
        var popularity = Math.Min(player.Profile.RoomPower / PopularRoomPower, 1);
        foreach (var at in RandomTimes(LikesPerHour * (1 + popularity) + account.Bonds.Count * 0.01, hours, from))
        {
            if (PickVisitor(account, clock.DayOf(at)) is { } visitor) Like(player, visitor.Id, at);
        }
        foreach (var at in RandomTimes(RequestsPerHour, hours, from)) SendRequest(player, at);
        players.Save(player);
    }

    /// <summary>When this simulated player was last seen: they come back every few hours.</summary>
    public static DateTime LastSeen(Player player, DateTime now)
    {
        var rhythm = TimeSpan.FromMinutes(SimulatedPlayers.RandomFor(player.Id, 2).Next(90, 1_300));
        return now - TimeSpan.FromTicks((now - player.RegisteredAt).Ticks % rhythm.Ticks);
    }

    /// <summary>Sends the player a friend request from a random stranger, unless the friend list is full or too many requests are open.</summary>
    void SendRequest(Player player, DateTime at)
    {
        var bonds = player.Account!.Bonds;
        if (!CanHaveMoreFriends(player.Account)) return;
        if (bonds.Values.Count(bond => bond.Kind == BondKind.WasAsked) >= MaxOpenRequests) return;
        var strangers = Strangers(player).ToArray();
        if (strangers.Length == 0) return;
        bonds[strangers[Random.Shared.Next(strangers.Length)].Id] = new(BondKind.WasAsked, at);
    }

    void AnswerRequests(Account account, DateTime now)
    {
        foreach (var (id, bond) in account.Bonds.Where(entry => entry.Value.Kind == BondKind.Asked).ToArray())
        {
            var patience = TimeSpan.FromMinutes(SimulatedPlayers.RandomFor(id, bond.Since.Minute).Next(1, 90));
            // A request with a future date was sent while the clock was ahead. Answer it now instead of waiting for that date.
            var since = bond.Since <= now ? bond.Since : now - patience;
            if (players.Find(id) is { Account: null } && since + patience <= now && CanHaveMoreFriends(account))
                account.Bonds[id] = new(BondKind.Friends, since + patience);
        }
    }

    /// <summary>Whether the player can have more friends. If not, nobody asks them to be friends: they could only say no.</summary>
    bool CanHaveMoreFriends(Account account) =>
        account.Bonds.Values.Count(bond => bond.Kind == BondKind.Friends) < settings.FriendLimit;

    static void Like(Player player, string from, DateTime at)
    {
        player.Account!.Likes.Add(new(Guid.NewGuid().ToString("N"), from, at));
        player.LikeCount++;
    }

    /// <summary>Friends come by more often than strangers, but nobody likes a hideout twice a day.</summary>
    Player? PickVisitor(Account account, int day)
    {
        var liked = account.Likes.Received.Where(like => clock.DayOf(like.At) == day).Select(like => like.From).ToHashSet();
        var visitors = players.Simulated.Where(other => !liked.Contains(other.Id)).ToArray();
        var friends = visitors.Where(other => account.Bonds.GetValueOrDefault(other.Id)?.Kind == BondKind.Friends).ToArray();
        var those = friends.Length > 0 && Random.Shared.Next(2) == 0 ? friends : visitors;
        return those.Length > 0 ? those[Random.Shared.Next(those.Length)] : null;
    }

    IEnumerable<Player> Strangers(Player player) =>
        players.Simulated.Where(other => !player.Account!.Bonds.ContainsKey(other.Id));

    static IEnumerable<DateTime> RandomTimes(double perHour, double hours, DateTime from)
    {
        var expected = perHour * hours;
        var count = (int)expected + (Random.Shared.NextDouble() < expected % 1 ? 1 : 0);
        return Enumerable.Range(0, count).Select(_ => from.AddHours(Random.Shared.NextDouble() * hours)).Order();
    }
}
