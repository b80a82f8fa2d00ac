namespace Ostra.Stores;

/// <summary>One pass with what the player has of it.</summary>
/// <param name="PurchaseCount">Of this pass; <paramref name="GroupPurchaseCount"/> counts all that share their rewards.</param>
/// <param name="IsSale">The first purchase has a price of its own.</param>
public sealed record GoldPassDTO(int GoldPassId, string StartDate, string EndDate, int PurchaseCount, int GroupPurchaseCount,
    int LoginCount, int LimitDayCount, int DailyFreeCoin,
    int DailySkipTicket, bool IsActive, string RemainingText, string NextLoginValidateAt, int IapId, int SaleIapId, int IapCoinAmount,
    int SaleIapCoinAmount, bool IsMaintenance, bool IsSale);

/// <summary>None where nothing is on sale.</summary>
public sealed record GoldPassSetDTO(GoldPassDTO? GoldInApp, GoldPassDTO? PlatinumInApp, GoldPassDTO? GoldOutsideApp,
    GoldPassDTO? PlatinumOutsideApp);
