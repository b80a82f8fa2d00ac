namespace Ostra;

/// <summary>Rankings give rewards by brackets; the master data tells the last rank of each.</summary>
public static class RankBrackets
{
    /// <summary>The bracket that a rank lies in. Behind the last one there is no last rank: 0.</summary>
    public static (int First, int Last) Of(IEnumerable<int> lastRanks, int rank)
    {
        var (before, last) = (0, 0);
        foreach (var end in lastRanks)
        {
            if (end < rank) before = Math.Max(before, end);
            else if (last == 0 || end < last) last = end;
        }
        return (before + 1, last);
    }
}
