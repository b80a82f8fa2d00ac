namespace Ostra;

// Offers with the country from which on they are there.

public sealed record CountryShopCoin(ShopCoinEntity ShopCoin, CountryType Country);
public sealed record CountryShopItem(ShopItemEntity ShopItem, CountryType Country);
public sealed record CountryShopPack(ShopPackEntity ShopPack, CountryType Country);

/// <summary>Packs of voices.</summary>
public static class VoicePackMasterAPI
{
    public static IReadOnlyList<VoicePackEntity> GetRows() => DataContainers.Instance.Outgame.VoicePackList.OrEmpty();
    public static VoicePackEntity? Find(int voicePackId) => GetRows().FirstOrDefault(row => row.VoicePackId == voicePackId);
}
