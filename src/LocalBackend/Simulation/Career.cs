namespace LocalBackend;

/// <summary>The progress of a simulated player: their level and power on any day follow from where they began.</summary>
/// <param name="KeepsakeBonus">The power that keepsakes add at level 20, as a fraction of what the couriers have themselves. It grows until level 30.</param>
/// <param name="Began">From then on the player makes progress, at a pace of their own.</param>
sealed record Career(string Id, int FirstLevel, double KeepsakeBonus, DateTime Began)
{
    // A player who plays every day is at level 23 after a month, and at 40 after three.
    const double LevelOfFirstDay = 4.2;
    const int MaxLevel = 100;

    /// <summary>Each level takes longer than the one before.</summary>
    public int LevelOn(DateTime day)
    {
        var daysPlayed = Math.Max((day - Began).TotalDays, 0) * SimulatedPlayers.RandomFor(Id, 5).NextDouble();
        return (int)Math.Min(MaxLevel, LevelOfFirstDay * Math.Sqrt(daysPlayed + Math.Pow((FirstLevel + .5) / LevelOfFirstDay, 2)));
    }

    public int PowerOn(DateTime day)
    {
        var level = LevelOn(day);
        return (int)(SimulatedPlayers.TeamOf(Id, level).Sum(courier => courier.Power) * (1 + KeepsakeBonus * Math.Min(level, 30) / 20));
    }
}
