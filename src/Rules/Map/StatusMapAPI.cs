/*
 * Keeps one row per country with the player's current map there and flags for what was shown.
 * Readers look the row up through Get, and for the flags a missing row counts as false. Set
 * changes the row or adds it if the country has none, so its callers need not create one first.
 * Initialize gives a player without rows the one for Japan, which MigrateFromStatus must find
 * before it can copy the old values.
 */
namespace Ostra;

/// <summary>Where the player is in each country, and what they have already been shown there.</summary>
public static class StatusMapAPI
{
    const int FirstMap = 101;

    public static IReadOnlyList<PlayerStatusMapRecord> GetAll() => Player.PlayerStatusMapList;
    public static PlayerStatusMapRecord? Get(CountryType country) => Player.PlayerStatusMapList.Find(row => row.CountryId == (int)country);
    public static PlayerStatusMapRecord? GetCurrent() => Get(StatusAPI.GetStayCountry());
    public static IPlayerMapRecord? GetCurrentMapRecord() => GetCurrent() is { } current ? MapAPI.GetMapRecord(current.StayMapId) : null;
    /// <summary>Whether the country's opening was shown, which happens on the first visit.</summary>
    public static bool IsOpened(CountryType country) => Get(country) is { IsClearTutorial: true };
    public static bool IsFirstClearNormalStage(CountryType country) => Get(country) is { IsFirstClearNormalStage: true };
    public static bool HasShownNewMapNotice(CountryType country) => Get(country) is { HasShownNewMapNotice: true };

    public static List<CountryType> GetTutorialClearedCountries() =>
        [.. Player.PlayerStatusMapList.Where(row => row.IsClearTutorial).Select(row => (CountryType)row.CountryId)];
    /// <summary>
    /// A country without a row is pending too, since IsOpened is false for it.
    /// </summary>
    public static List<CountryType> GetTutorialPendingCountries() =>
        [.. Enum.GetValues<CountryType>().Where(country => country != CountryType.NonContry && !IsOpened(country))];

    public static void Initialize()
    {
        // Japan starts out as opened, so it isn't among the pending countries.
        if (Player.PlayerStatusMapList.Count == 0)
            Store.Add(new PlayerStatusMapRecord { CountryId = (int)CountryType.Japan, StayMapId = FirstMap, IsClearTutorial = true });
    }

    public static void SetStayMap(CountryType country, int mapId)
    {
        // Without a row the left side is null, which differs from every map id, so Set adds the
        // row. An unchanged map causes no write.
        if (Get(country)?.StayMapId != mapId) Set(country, row => row.StayMapId = mapId);
    }

    public static void SetFirstClearNormalStage(CountryType country, bool isCleared)
    {
        // Goes to Store.Change directly and not through Set, so no row is added here.
        if (IsFirstClearNormalStage(country) != isCleared) Store.Change(Get(country), row => row.IsFirstClearNormalStage = isCleared);
    }

    public static void SetTutorialCleared(CountryType country)
    {
        Set(country, row => row.IsClearTutorial = true);
        // Reported on each call, even if the flag was already set. MarkStartedCountries uses Set
        // alone and so reports nothing.
        Analytics.CountryTutorialComplete(country);
    }

    public static void SetNewMapNoticeShown(CountryType country) => Set(country, row => row.HasShownNewMapNotice = true);

    /// <summary>Copies what the first versions, which had only one country, stored in the player's status.</summary>
    public static void MigrateFromStatus()
    {
        if (StatusAPI.GetStatus() is not { CompletedMigratePlayerMapData: false } status) return;
        // The migration stays unmarked here, so a later call can still do it once Japan has a row.
        if (Get(CountryType.Japan) is not { } first) return;
        // Values and mark belong together: without the mark, the next call would overwrite a newer
        // StayMapId with the old one.
        Store.InTransaction(() =>
        {
            Store.Change(first, row =>
            {
                row.StayMapId = status.StayMapId;
                row.IsFirstClearNormalStage = status.IsFirstClearNormalStage;
            });
            Store.Change(status, row => row.CompletedMigratePlayerMapData = true);
        });
    }

    /// <summary>
    /// Marks the countries as opened whose first stage is cleared. Earlier versions did so only for players who came through the list of countries.
    /// </summary>
    public static void MarkStartedCountries()
    {
        foreach (var country in GetTutorialPendingCountries())
            if (StageAPI.IsStageCleared(MapMasterAPI.GetFirstStageIdOfCountry(country))) Set(country, row => row.IsClearTutorial = true);
    }

    static void Set(CountryType country, Action<PlayerStatusMapRecord> change)
    {
        // False means that there was no row to change.
        if (Store.Change(Get(country), change)) return;
        var added = new PlayerStatusMapRecord { CountryId = (int)country };
        change(added);
        Store.Add(added);
    }
}
