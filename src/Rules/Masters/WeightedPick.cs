namespace Ostra;

public sealed record WeightedId(int Id, float Weight);

/// <summary>Weighted random draws: the chance of an entry is its share of the total weight.</summary>
public static class WeightedPick
{
    public static WeightedId? PickOne(IReadOnlyList<WeightedId> entries) => PickOne(entries, entry => entry.Weight);

    public static T? PickOne<T>(IReadOnlyList<T> entries, Func<T, float> weightOf) where T : class
    {
        if (entries.Count == 0) return null;
        var total = 0f;
        foreach (var entry in entries) total += weightOf(entry);
        var left = Dice.Shared.Next() * total;
        T? last = null;
        foreach (var entry in entries)
        {
            var weight = weightOf(entry);
            if (weight <= 0) continue;
            if (left < weight) return entry;
            left -= weight;
            last = entry;
        }
        // Rounding errors can leave a remainder after the last entry. If no entry has a weight, return the first one.
        return last ?? entries[0];
    }

    public static List<WeightedId?> PickMany(IReadOnlyList<WeightedId> entries, int count)
    {
        var picks = new List<WeightedId?>(Math.Max(0, count));
        for (var i = 0; i < count; i++) picks.Add(PickOne(entries));
        return picks;
    }
}
