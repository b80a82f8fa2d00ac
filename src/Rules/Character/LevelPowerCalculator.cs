namespace Ostra;

/// <summary>How power grows with the level, and how it is split over the five colours. For couriers and cards alike.</summary>
public static class LevelPowerCalculator
{
    /// <summary>The base power holds at the base level; each level above or below multiplies it by the coefficient.</summary>
    public static int ScaleByLevel(int level, int baseLevel, int basePower, float coefficient) =>
        level == baseLevel ? basePower : (int)Math.Round(Math.Pow(coefficient, Math.Abs(level - baseLevel)) * basePower);

    public static int PowerAtLevel(int baseLevel, int level, int basePower, float coefficient)
    {
        if (baseLevel != 0) return ScaleByLevel(level, baseLevel, basePower, coefficient);
        Log.Error($"登録されていないbaseLevelが指定されました。baseLevel : {baseLevel} (a level of no table)");
        return 0;
    }

    /// <param name="bonus">Extra power, which is added and split by the same percentages.</param>
    /// <param name="mainColor">The colour that gets the remainder after rounding.</param>
    /// <param name="percentages">The share of each colour, in percent.</param>
    public static PowerDto SplitByColour(int power, int bonus, PieceColor mainColor, IReadOnlyDictionary<PieceColor, float> percentages)
    {
        var shares = new Dictionary<int, int>();
        var total = 0;
        foreach (var (color, percentage) in percentages)
        {
            var share = (int)MathF.Floor(percentage * 0.01f * power);
            shares[(int)color] = share;
            total += share;
        }
        if (total < power)
        {
            shares[(int)mainColor] = shares.GetValueOrDefault((int)mainColor) + power - total;
            total = power;
        }
        foreach (var (color, percentage) in percentages)
        {
            var extra = (int)MathF.Ceiling(percentage * 0.01f * bonus);
            shares[(int)color] += extra;
            total += extra;
        }
        return new(total, shares);
    }
}
