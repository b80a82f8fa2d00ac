namespace Ostra;

public sealed record WeightedId(int Id, float Weight);

/// <summary>Draws by weight: an entry comes with the chance of its weight in the sum of all.</summary>
public static class WeightedPick
{
    public static WeightedId? PickOne(IReadOnlyList<WeightedId> entries) => PickOne(entries, entry => entry.Weight);

    public static T? PickOne<T>(IReadOnlyList<T> entries, Func<T, float> weightOf) where T : class
    {
        if (entries.Count == 0) return null;
        var total = 0f;
        foreach (var entry in entries) total += weightOf(entry);
        // Below the total, so that an entry without weight never comes.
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
        // Sums of fractions can leave a crumb; and where nothing has a weight, something must come all the same.
        return last ?? entries[0];
    }

    public static List<WeightedId?> PickMany(IReadOnlyList<WeightedId> entries, int count)
    {
        var picks = new List<WeightedId?>(Math.Max(0, count));
        for (var i = 0; i < count; i++) picks.Add(PickOne(entries));
        return picks;
    }
}
