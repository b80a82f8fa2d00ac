namespace Ostra;

public sealed record WeightedId(int Id, float Weight);

/// <summary>Draws by weight: an entry comes with the chance of its weight in the sum of all.</summary>
public static class WeightedPick
{
    public static WeightedId? PickOne(IReadOnlyList<WeightedId> entries)
    {
        if (entries.Count == 0) return null;
        var total = 0f;
        foreach (var entry in entries) total += entry.Weight;
        // Below the total, so that an entry without weight never comes.
        var left = Dice.Shared.Next() * total;
        WeightedId? last = null;
        foreach (var entry in entries)
        {
            if (entry.Weight <= 0) continue;
            if (left < entry.Weight) return entry;
            left -= entry.Weight;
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
