namespace Ostra;

/// <summary>What experience costs in coins, and back.</summary>
public static class ExpCurrencyConversion
{
    public static int ExpToCurrency(long experience, float coefficient) =>
        (int)MathF.Round(experience * coefficient, MidpointRounding.AwayFromZero);

    /// <summary>Rounds down, but up from .95, so that a small rounding error doesn't cost a whole point.</summary>
    public static int CurrencyToExp(int currency, float coefficient) =>
        coefficient == 0 ? 0 : (int)MathF.Round(currency / coefficient, 1, MidpointRounding.AwayFromZero);
}
