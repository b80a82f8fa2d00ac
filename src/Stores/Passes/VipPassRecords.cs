namespace Ostra.Stores;

/// <summary>One pass with what the player has of it.</summary>
/// <param name="PurchaseCount">
/// The purchases of this pass. <paramref name="GroupPurchaseCount"/> is the number for all passes that share their purchase rewards.
/// </param>
/// <param name="IsSale">Whether the special price for the first purchase applies.</param>
public sealed record GoldPassDTO(int GoldPassId, string StartDate, string EndDate, int PurchaseCount, int GroupPurchaseCount,
    int LoginCount, int LimitDayCount, int DailyFreeCoin,
    int DailySkipTicket, bool IsActive, string RemainingText, string NextLoginValidateAt, int IapId, int SaleIapId, int IapCoinAmount,
    int SaleIapCoinAmount, bool IsMaintenance, bool IsSale);

/// <summary>The passes that are on sale, one of each kind. A member is null if no pass of its kind is on sale.</summary>
public sealed record GoldPassSetDTO(GoldPassDTO? GoldInApp, GoldPassDTO? PlatinumInApp, GoldPassDTO? GoldOutsideApp,
    GoldPassDTO? PlatinumOutsideApp);
