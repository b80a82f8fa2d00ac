namespace Ostra;

/// <summary>Rankings give rewards by brackets of ranks. The master data has the last rank of each.</summary>
public static class RankBrackets
{
    /// <summary>Returns the bracket that contains the rank. For ranks beyond all brackets, <c>Last</c> is 0.</summary>
    public static (int First, int Last) Of(IEnumerable<int> lastRanks, int rank)
    {
        var before = 0;
        var last = 0;
        foreach (var end in lastRanks)
        {
            if (end < rank) before = Math.Max(before, end);
            else if (last == 0 || end < last) last = end;
        }
        return (before + 1, last);
    }
}
