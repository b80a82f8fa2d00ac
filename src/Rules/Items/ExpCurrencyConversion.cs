namespace Ostra;

/// <summary>What experience costs in coins, and back.</summary>
public static class ExpCurrencyConversion
{
    public static int ExpToCurrency(long experience, float coefficient) =>
        (int)MathF.Round(experience * coefficient, MidpointRounding.AwayFromZero);

    /// <summary>Rounds up only from 0.95, so that what a conversion lost in its last digit comes back.</summary>
    public static int CurrencyToExp(int currency, float coefficient) =>
        coefficient == 0 ? 0 : (int)MathF.Round(currency / coefficient, 1, MidpointRounding.AwayFromZero);
}
