namespace Ostra.Debugging;

/// <summary>This part: adds packs with voices that aren't in the shop's data yet. They are only kept in memory.</summary>
partial class HideOutDebugOptions
{
    sealed record VirtualPack(int EntryId, int PackId);

    /// <summary>A pack with voices, and one with an outfit that has its own voices.</summary>
    static readonly VirtualPack VoicePack = new(-999, 9999999), ACVoicePack = new(-99901, 999999901);

    public void ReleaseVirtualVoicePack() => Release(VoicePack);
    public void BuyVirtualVoicePack() => Buy(VoicePack);
    public void DeleteVirtualVoicePack() => Delete(VoicePack);
    public void ReleaseVirtualACVoicePack() => Release(ACVoicePack);
    public void BuyVirtualACVoicePack() => Buy(ACVoicePack);
    public void DeleteVirtualACVoicePack() => Delete(ACVoicePack);

    static List<ShopPackEntity> Packs => DataContainers.Instance.Outgame.ShopPackList ??= [];

    static void Release(VirtualPack pack)
    {
        if (Packs.Exists(row => row.ShopPackId == pack.PackId)) return;
        // The market only shows voices of couriers that the player has.
        var courier = Player.PlayerCharacterInventoryList[0].UniqId;
        Packs.Add(new()
        {
            Id = pack.EntryId, ShopPackId = pack.PackId, Name = "dummy", PackRarity = 1, CostItemType = 6, CostItemValue = 1,
            MaxBuyableCount = 1, IapId = 9999999,
            StartDate = "2021-12-27 23:59:59", EndDate = "2121-12-27 23:59:59", VersionIos = "0.0.1", VersionAndroid = "0.0.1",
            SaleConditionType = (int)ShopAppealCondition.GachaGetSkinVoiceChara, SaleConditionParameter = courier,
            SkinVoicePackSaleConditionGetCharaGachaIds = "0",
        });
    }

    static void Buy(VirtualPack pack)
    {
        Release(pack);
        if (!Player.PlayerShopPackList.Exists(row => row.ShopPackId == pack.PackId))
            Player.PlayerShopPackList.Add(new()
            {
                Id = pack.PackId, ShopPackId = pack.PackId, BuyCount = 1, IsNew = false,
                IsAppealSaleStart = true, IsAppealRemainder = true
            });
    }

    static void Delete(VirtualPack pack)
    {
        Packs.RemoveAll(row => row.ShopPackId == pack.PackId);
        Player.PlayerShopPackList.RemoveAll(row => row.ShopPackId == pack.PackId);
    }
}
