namespace Ostra.Stores;

/// <summary>Draws the prize grade of one card. Weights are in millionths; the rest is the chance of a blank.</summary>
public sealed class ScratchLottery
{
    const int TotalWeight = 1_000_000;
    readonly Dice _dice = new();

#if DEBUG
    /// <summary>The result of every card, for developers who want to see a certain prize. Null = random.</summary>
    public static PrizeGrade? Control { get; set; }
#endif

    public PrizeGrade Draw(IEnumerable<ScratchPrizeEntity> prizes)
    {
#if DEBUG
        if (Control is { } wanted) return wanted;
#endif
        List<ScratchPrizeEntity> ordered = [.. prizes.OrderBy(prize => prize.PrizeGrade)];
        if (ordered.Count == 0) return PrizeGrade.None;
        var drawn = _dice.Range(0, TotalWeight);
        foreach (var prize in ordered)
        {
            if (drawn < prize.Weight) return (PrizeGrade)prize.PrizeGrade;
            drawn -= Math.Max(0, prize.Weight);
        }
        return PrizeGrade.None;
    }
}
