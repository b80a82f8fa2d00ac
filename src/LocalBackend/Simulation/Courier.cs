namespace LocalBackend;

/// <summary>A courier in the team of a simulated player.</summary>
sealed record Courier(int Id, int Level, int LimitBreaks, int SkillLevel)
{
    // By id from 1 on: stars, and colour (blue 1, green 2, purple 3, red 4, yellow 5).
    static readonly (int Rarity, int Colour)[] Kinds =
    [
        (3, 4), (1, 1), (1, 5), (3, 3), (1, 2), (2, 3), (1, 4), (3, 5), (3, 1), (2, 2), (2, 4), (2, 5), (3, 1), (3, 3), (3, 2),
    ];

    public static readonly int[] All = [.. Enumerable.Range(1, Kinds.Length)];

    public int Rarity => Kinds[Id - 1].Rarity;

    public int Colour => Kinds[Id - 1].Colour;

    public static int LevelCap(int id) => Kinds[id - 1].Rarity * 10 + 40;

    public int MaxLevel => LevelCap(Id) + LimitBreaks * 5;

    /// <summary>Experience that leads to the level.</summary>
    public int Experience => (int)(0.6 * Math.Pow(Level - 1, 3));

    /// <summary>
    /// The power at the level cap depends on the rarity. Each level below the cap takes off 2 %.
    /// Each level above it, which limit breaks make possible, adds 1 %.
    /// </summary>
    public int Power
    {
        get
        {
            var full = Rarity switch { 3 => 3_000, 2 => 1_750, _ => 1_000 };
            var above = Level - LevelCap(Id);
            return (int)Math.Round(full * Math.Pow(above < 0 ? 0.98 : 1.01, Math.Abs(above)));
        }
    }
}
