namespace Ostra.Stores;

/// <summary>What the collecting screen shows.</summary>
/// <param name="Offer">Null if no passes are for sale.</param>
public sealed record CollectingViewModel(CollectingBaseEntity Event, CollectingVipTypeDetailEntity? VipPass, int ExchangeId,
    CollectingVipStatus VipStatus, CollectingVipOffer? Offer, string ItemName, string ItemText);

/// <param name="EndText">Empty while the end is far off.</param>
public sealed record CollectingVipOffer(int CollectingId, string EventName, string TargetText, bool HasGold, bool HasPlatinum,
    int GoldPrice, int PlatinumPrice, string StartText, string EndText);

public sealed record CollectingVipPanel(CollectingVipStatus VipStatus, int DailyLimit, Sprite? ItemSprite, string ItemName,
    string ItemText, int ExchangeId);

public sealed record CollectingAdRewardResult(int ItemId, string ItemName, string ItemText, int HeldCount, int Amount);
