namespace Shared.Utility;

/// <summary>Something that can be drawn, the more often the heavier it is.</summary>
public interface IWeightedEntry
{
    int Key { get; }
    int Weight { get; }
}

/// <summary>Lets any value take part in a draw.</summary>
public sealed record WeightedEntry<T>(T Value, int Key, int Weight) : IWeightedEntry;

/// <summary>Draws among things that are no entries themselves, such as rows of a table.</summary>
public static class WeightedLottery
{
    public static T? DrawOne<T>(IReadOnlyList<T> pool, Func<T, int> weightOf) where T : class =>
        WeightedLottery<WeightedEntry<T>>.DrawOne([.. pool.Select((value, key) => new WeightedEntry<T>(value, key, weightOf(value)))])?.Value;
}

/// <summary>Draws entries in proportion to their weights: each one's chance is its weight over the sum, neither more nor less.</summary>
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

    /// <summary>True as often in a hundred times as the entry's weight says.</summary>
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
