namespace Shared.Utility;

/// <summary>Something that can be drawn. A higher weight makes it more likely.</summary>
public interface IWeightedEntry
{
    int Key { get; }
    int Weight { get; }
}

/// <summary>Makes any value an entry that can be drawn.</summary>
public sealed record WeightedEntry<T>(T Value, int Key, int Weight) : IWeightedEntry;

/// <summary>Draws from things that aren't entries themselves, such as rows of a table.</summary>
public static class WeightedLottery
{
    public static T? DrawOne<T>(IReadOnlyList<T> pool, Func<T, int> weightOf) where T : class =>
        WeightedLottery<WeightedEntry<T>>.DrawOne([.. pool.Select((value, key) => new WeightedEntry<T>(value, key, weightOf(value)))])?.Value;
}

/// <summary>
/// Draws entries with a probability in proportion to their weights: exactly the weight divided by the sum of all weights. If
/// the sum is 0, the first entry is drawn.
/// </summary>
public static class WeightedLottery<T> where T : class, IWeightedEntry
{
    public static T? DrawOne(IReadOnlyCollection<IWeightedEntry> pool, Dice? dice = null) => Pick(pool, Sum(pool), dice ?? Dice.Shared);

    public static IReadOnlyList<T?> DrawMany(int count, IReadOnlyCollection<IWeightedEntry> pool, Dice? dice = null)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        var drawn = new List<T?>(count);
        DrawInto(count, pool, drawn, dice ?? Dice.Shared);
        return drawn;
    }

    /// <summary>The guaranteed draws come first.</summary>
    public static IReadOnlyList<T?> DrawManyWithGuaranteed(int count, IReadOnlyCollection<IWeightedEntry> pool, int guaranteedCount,
        IReadOnlyCollection<IWeightedEntry> guaranteedPool, Dice? dice = null)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        var drawn = new List<T?>(count);
        DrawInto(guaranteedCount, guaranteedPool, drawn, dice ?? Dice.Shared);
        DrawInto(count - guaranteedCount, pool, drawn, dice ?? Dice.Shared);
        return drawn;
    }

    /// <summary>Returns true with a probability of the entry's weight in percent.</summary>
    public static bool Chance(T entry, Dice? dice = null) => (dice ?? Dice.Shared).Range(0, 100) < entry.Weight;

    static void DrawInto(int count, IReadOnlyCollection<IWeightedEntry> pool, List<T?> drawn, Dice dice)
    {
        var total = Sum(pool);
        for (var i = 0; i < count; i++) drawn.Add(Pick(pool, total, dice));
    }

    static int Sum(IReadOnlyCollection<IWeightedEntry> pool)
    {
        var total = 0;
        foreach (var entry in pool) total = checked(total + Math.Max(0, entry.Weight));
        return total;
    }

    static T? Pick(IReadOnlyCollection<IWeightedEntry> pool, int total, Dice dice)
    {
        var place = dice.Range(0, total);
        foreach (var entry in pool)
        {
            if (place < entry.Weight) return entry as T;
            place -= Math.Max(0, entry.Weight);
        }
        return pool.FirstOrDefault() as T;
    }
}
