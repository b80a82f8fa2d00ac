namespace Ostra;

/// <summary>A single prize in a box. A row with several copies of a prize yields several, numbered from 1.</summary>
public sealed record BoxGachaSlotDto(int Index, IBoxPatternEntity Content);

public static class BoxGachaMath
{
    /// <summary>How many draws can be paid for and done at once.</summary>
    public static int PlayableCount(long points, int cost, int left, int max)
    {
        var affordable = cost <= 0 ? max : (int)Math.Min(max, points / cost);
        return Math.Max(0, Math.Min(affordable, left));
    }

    /// <summary>Returns the quotient that a button's badge shows, or 0 for a divisor of 0.</summary>
    public static int SafeDivide(long a, int b) => b == 0 ? 0 : (int)Math.Clamp(a / b, int.MinValue, int.MaxValue);

    public static bool NoResetTargetLeft(IEnumerable<BoxGachaSlotDto> slots) => !slots.Any(slot => slot.Content.IsResetTarget);

    /// <summary>The last lap repeats for ever.</summary>
    public static bool IsAtLastLap(int boxGachaId, int lap) => lap >= DataContainers.Instance.Gacha.BoxTableList.OrEmpty()
        .Where(row => row.BoxGachaId == boxGachaId).Select(row => row.GachaLap).DefaultIfEmpty().Max();
}
