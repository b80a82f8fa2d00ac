namespace Ostra;

public static class BannerAPI
{
    public static IReadOnlyList<BannerEntity> GetBannerEntities() => DataContainers.Instance.Outgame.BannerList.OrEmpty();

    /// <summary>The banners of one place that are up now.</summary>
    public static List<BannerEntity> GetShownBannerEntities(int placeId) =>
        [.. GetBannerEntities().Where(row => row.PlaceId == placeId && IsShown(row))];
    public static bool IsShown(BannerEntity banner) => banner.IsOpen();
}
