namespace Ostra;

// Offers with the country that their sale condition refers to

public sealed record CountryShopCoin(ShopCoinEntity ShopCoin, CountryType Country);
public sealed record CountryShopItem(ShopItemEntity ShopItem, CountryType Country);
public sealed record CountryShopPack(ShopPackEntity ShopPack, CountryType Country);
