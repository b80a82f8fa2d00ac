namespace Ostra;

/// <summary>When the count of what a player has bought is reset.</summary>
public enum ResetPeriod { None = 0, Weekly = 1, Monthly = 2, Daily = 3 }

/// <summary>The tabs of the shop.</summary>
public enum ShopCategory { Pack = 0, Set = 1, Item = 2, Furniture = 3, Other = 4 }

/// <summary>What must have happened for a pack to be offered.</summary>
public enum ShopAppealCondition
{
    None = 0, GameStart = 1, StageClear = 2, LoginCount = 3, SaleTerm = 4, HavePurchased = 5, NeverPurchased = 6,
    GachaGetChara = 7, GachaGetSkinVoiceChara = 8, DeckRankUp = 9,
}

/// <summary>The kind of offer that an appeal (an advert for something in the shop) is about.</summary>
public enum ShopAppealKind
{
    ShopPackNormal = 0, ShopCurrency = 1, ShopPackGachaGetChara = 2, ShopPackGachaGetSkinVoiceChara = 3,
    ShopPackPartsBox = 4,
}

/// <summary>
/// The type of an offer that the map advertises automatically. The map shows one pack and one offer of gems, each of the first
/// type in this order that has an offer due. StartDash, Monthly and Weekly are skipped if an offer of that type was shown recently.
/// All due offers of type None are shown as well. Beginners only see Primary.
/// </summary>
public enum MapShopAppealType { Primary = 0, FirstAreaOut = 1, StartDash = 2, Monthly = 3, Weekly = 4, None = 5 }

public enum ExchangeType { None = 0, IdleEvent = 1, MarathonEvent = 2, Collecting = 3, ExchangeEvent = 4 }

public enum ProductKind { Consumable = 0, NonConsumable = 1 }

public enum ProductCategory { None = 0, Coin = 1, Pack = 2, PremiumPass = 3 }

/// <summary>Why the gem jar calls for attention.</summary>
public enum BankAppealState { None = 0, Unlock = 1, Purchasable = 2, Remainder1Week = 3, Limit24Hours = 4 }
