namespace Ostra;

// Offers with the country from which on they are there.

public sealed record CountryShopCoin(ShopCoinEntity ShopCoin, CountryType Country);
public sealed record CountryShopItem(ShopItemEntity ShopItem, CountryType Country);
public sealed record CountryShopPack(ShopPackEntity ShopPack, CountryType Country);
