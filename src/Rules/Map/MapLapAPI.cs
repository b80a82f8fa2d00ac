namespace Ostra;

/// <summary>Records for each lap of a country whether the story for completing it was shown.</summary>
public static class MapLapAPI
{
    public static IReadOnlyList<PlayerMapLapRecord> GetAll() => Player.PlayerMapLapList;
    public static PlayerMapLapRecord? FindByCountry(CountryType country) =>
        Player.PlayerMapLapList.Find(row => row.CountryId == (int)country);
    public static PlayerMapLapRecord? Find(int lap, CountryType country) =>
        Player.PlayerMapLapList.Find(row => row.Lap == lap && row.CountryId == (int)country);
    public static bool IsAllClearStoryShown(int lap, CountryType country) => Find(lap, country) is { IsShownAllClearStory: true };
    public static int CountAllClearStoriesShown(CountryType country) =>
        Player.PlayerMapLapList.Count(row => row.CountryId == (int)country && row.IsShownAllClearStory);

    public static void Initialize()
    {
        if (Player.PlayerMapLapList.Count == 0) Store.Add(new PlayerMapLapRecord { Lap = 1, CountryId = (int)CountryType.Japan });
    }

    public static void SetAllClearStoryShown(int lap, bool isShown, CountryType country)
    {
        if (!Store.Change(Find(lap, country), row => row.IsShownAllClearStory = isShown))
            Store.Add(new PlayerMapLapRecord { Lap = lap, IsShownAllClearStory = isShown, CountryId = (int)country });
    }
}
