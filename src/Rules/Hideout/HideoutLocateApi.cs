/*
 * Manages the player's locations: which one is home, which one is published, and the name, lock,
 * score and background of each. One status row holds the choices that concern all locations, while
 * each location has a row of its own and a background in its own division. Initialize creates
 * whatever is missing and has to run before the methods for a single location, since Row throws if
 * there is no row. Default names are stored as text but recognized in every language, so they can
 * follow the player's language.
 */
using System.Globalization;

namespace Ostra;

/// <summary>The places where the player has a hideout. Each has a layout of its own.</summary>
public static partial class HideoutLocateApi
{
    const int FirstLocation = 1, FirstBackground = 1;

    /// <summary>
    /// The table of backgrounds decides how many locations there are. With three divisions, the
    /// locations are 1, 2 and 3.
    /// </summary>
    static int LocationCount => Store.Table<PlayerHideoutLayoutedBackgroundInLocationRecord>().DivisionCount;

    /// <summary>
    /// Falls back to the first location while there is no status row.
    /// </summary>
    public static int GetCurrentLocateId() => Player.PlayerHideoutLocationStatus?.HomeLocationId ?? FirstLocation;
    public static void SetCurrentLocateId(int locationId) => ChangeStatus(status => status.HomeLocationId = locationId);
    public static bool IsMigrated() => Player.PlayerHideoutLocationStatus is { MigratedLocation: true };
    public static void SetMigrated(bool isMigrated) => ChangeStatus(status => status.MigratedLocation = isMigrated);
    /// <summary>
    /// In the status row, DivisionId is the published location, not the one where the player is.
    /// </summary>
    public static void SetPublished(int locationId) => ChangeStatus(status => status.DivisionId = locationId);
    static void ChangeStatus(Action<PlayerHideoutLocationStatusRecord> change) => Store.Change(Player.PlayerHideoutLocationStatus, change);

    /// <summary>
    /// NeedsMigration is the reverse of the stored flag. Without a status row it is false, and so
    /// is IsMigrated, so the two aren't opposites in that case.
    /// </summary>
    public static LocationStatus GetLocationState() =>
        Player.PlayerHideoutLocationStatus is { } status ? new(status.HomeLocationId, status.DivisionId, !status.MigratedLocation)
        : LocationStatus.Empty;

    /// <summary>Adds the locations that the player's data doesn't contain yet. Only the first one is unlocked.</summary>
    public static void Initialize()
    {
        var store = RecordStore.Instance;
        if (Player.PlayerHideoutLocationStatus is null)
            store.Save(new PlayerHideoutLocationStatusRecord { Id = 1, HomeLocationId = FirstLocation, DivisionId = FirstLocation });
        InitializeBackgrounds();
        // The second argument of Range is a count, not an end: Range(1, 3) gives 1, 2 and 3.
        var missing = Enumerable.Range(FirstLocation, LocationCount)
            .Where(location => !Player.PlayerHideoutLocationList.Exists(row => row.LocationId == location));
        store.SaveList([.. missing.Select(location => new PlayerHideoutLocationRecord
        {
            Id = location, LocationId = location, IsReleased = location == FirstLocation, Name = FirstNameOf(location),
        })]);
    }

    /// <summary>
    /// The number of the location is inserted into a localized text. Without a language,
    /// LocalizedText chooses it.
    /// </summary>
    static string FirstNameOf(int location, Language? language = null) =>
        string.Format(CultureInfo.CurrentCulture, LocalizedText.Get("hideout-locate-api-initialize-player-hideout-location-name", language), location);

    /// <summary>Whether this is the default name of one of the locations, in any language.</summary>
    public static bool IsFirstName(string name) =>
        Enumerable.Range(FirstLocation, LocationCount).Any(location => IsFirstNameOf(location, name));

    /// <summary>
    /// The name was stored in the language of that moment, which may differ from the present one,
    /// so each language is tried.
    /// </summary>
    static bool IsFirstNameOf(int location, string name) =>
        Enum.GetValues<Language>().Any(language => FirstNameOf(location, language) == name);

    /// <summary>Gives every location a background, unless it has one.</summary>
    internal static void InitializeBackgrounds()
    {
        // Existing backgrounds are skipped, so this can run from both CreateDefaultLayout and
        // Initialize. Each row can have id 1 because DivisionId tells them apart.
        for (var location = FirstLocation; location <= LocationCount; location++)
            if (Player.GetPlayerHideoutLayoutedBackgroundInLocation(location) is null)
                Store.Save(new PlayerHideoutLayoutedBackgroundInLocationRecord { Id = 1, ResourceId = FirstBackground, DivisionId = location });
    }

    // A single location

    public static PlayerHideoutLocationRecord? FindLocationRow(int locationId) =>
        Player.PlayerHideoutLocationList.Find(row => row.LocationId == locationId);
    /// <summary>
    /// Throws for an unknown location, while FindLocationRow returns null.
    /// </summary>
    public static HideoutLocation GetLocationInfo(int locationId) => ToLocation(Row(locationId));
    public static List<HideoutLocation> GetLocationInfo() => Player.PlayerHideoutLocationList.ConvertAll(ToLocation);

    public static int GetBackgroundId(int locationId) =>
        Player.GetPlayerHideoutLayoutedBackgroundInLocation(locationId)?.ResourceId ?? FirstBackground;

    public static void RenameLocation(int locationId, string name) => Store.Change(Row(locationId), row => row.Name = name);
    public static void SetLocationLayoutScore(int locationId, int score) =>
        Store.Change(Row(locationId), row => row.LayoutScoreInLocation = score);
    public static void ReleaseLocation(int locationId) => Store.Change(Row(locationId), row => row.IsReleased = true);

    /// <summary>
    /// For callers that can't go on without the row. It throws before anything is changed.
    /// </summary>
    static PlayerHideoutLocationRecord Row(int locationId) =>
        FindLocationRow(locationId) ?? throw new InvalidOperationException($"location is not found. locationId:{locationId}");

    /// <summary>
    /// A default name is shown in the current language, and a name that the player chose stays as
    /// it is. Only the default of the same location counts: if location 2 bears the default name of
    /// location 3, that text is kept.
    /// </summary>
    static HideoutLocation ToLocation(PlayerHideoutLocationRecord row) =>
        new(row.LocationId, IsFirstNameOf(row.LocationId, row.Name) ? FirstNameOf(row.LocationId) : row.Name, row.IsReleased,
            row.LocationId == Player.PlayerHideoutLocationStatus?.DivisionId, row.LayoutScoreInLocation);
}
