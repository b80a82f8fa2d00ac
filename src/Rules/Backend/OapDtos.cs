namespace Ostra;

// Grants that wait in the player's account, and payments made outside the app.

public sealed record OapPurchaseProductDto(int OapProductId, int Count, string ProductName);

public sealed record OapPurchaseDto(string TransactionId, int Price, DateTime PurchasedAt, IReadOnlyList<OapPurchaseProductDto> Products);

/// <summary>A compensation, from master data or for this player alone.</summary>
public sealed record OapRewardDto(
    int RewardId, string Message, int ItemType, int ItemId, int ItemAmount, int ValidateId,
    string StartDate, string EndDate, string VersionIos, string VersionAndroid);

/// <summary>A reward earned on an offer wall.</summary>
public sealed record OapAchievementDto(
    string AchievedId, string Message, int ItemType, int ItemId, int ItemAmount, int ValidateId,
    string StartDate, string EndDate, string VersionIos, string VersionAndroid);
