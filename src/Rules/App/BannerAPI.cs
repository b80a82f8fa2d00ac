namespace Ostra;

public static class BannerAPI
{
    public static IReadOnlyList<BannerEntity> GetBannerEntities() => DataContainers.Instance.Outgame.BannerList.OrEmpty();

    /// <summary>The banners of one place that are up now.</summary>
    public static List<BannerEntity> GetShownBannerEntities(int placeId) =>
        [.. GetBannerEntities().Where(row => row.PlaceId == placeId && IsShown(row))];

    /// <summary>Whether the banner is open, and doesn't lead to a pack that is no longer on sale or to a gacha that the player has used up.</summary>
    public static bool IsShown(BannerEntity banner) => banner.IsOpen() && (BannerDestination)banner.DestSceneId switch
    {
        BannerDestination.ShopScene => !IsOver(NumberText.OrZero(banner.DestSceneParam)),
        BannerDestination.GachaTopScene =>
            GachaAPI.FindGacha(NumberText.OrZero(banner.DestSceneParam), onlyOpen: true) is not { } gacha || !GachaAPI.IsUsedUp(gacha),
        _ => true,
    };

    static bool IsOver(int shopPackId) =>
        ShopPackAPI.Find(shopPackId) is not null && !ShopPackMasterAPI.GetPacksOnSale().Exists(pack => pack.ShopPackId == shopPackId);
}
