using System.Globalization;

namespace Ostra;

/// <summary>The places where the player has a hideout. Each has a layout of its own.</summary>
public static partial class HideoutLocateApi
{
    const int FirstLocation = 1, FirstBackground = 1;

    static UserDataStore Player => DataContainers.Instance.PlayerData;

    static int LocationCount => RecordStore.Instance.Table<PlayerHideoutLayoutedBackgroundInLocationRecord>().DivisionCount;

    public static int GetCurrentLocateId() => Player.PlayerHideoutLocationStatus?.HomeLocationId ?? FirstLocation;

    /// <summary>Adds what a player doesn't have yet: all places, of which the first is open.</summary>
    public static void Initialize()
    {
        var store = RecordStore.Instance;
        if (Player.PlayerHideoutLocationStatus is null)
            store.Save(new PlayerHideoutLocationStatusRecord { Id = 1, HomeLocationId = FirstLocation, DivisionId = FirstLocation });
        InitializeBackgrounds();
        store.SaveList(
        [
            .. Enumerable.Range(FirstLocation, LocationCount).Where(location => !Player.PlayerHideoutLocationList.Exists(row => row.LocationId == location))
                .Select(location => new PlayerHideoutLocationRecord
                {
                    Id = location, LocationId = location, IsReleased = location == FirstLocation,
                    Name = string.Format(CultureInfo.InvariantCulture, LocalizedText.Get("hideout-locate-api-initialize-player-hideout-location-name"), location),
                }),
        ]);
    }

    /// <summary>Opens the next place that the game has.</summary>
    /// <returns>False when all are open already.</returns>
    public static bool ReleaseNextLocation()
    {
        var last = CommonConstants.GetInt("max_hideout_location", 1);
        return RecordStore.Instance.Change(Player.PlayerHideoutLocationList.Find(row => !row.IsReleased && row.LocationId <= last), row => row.IsReleased = true);
    }

    /// <summary>Every place has a wall from the start.</summary>
    internal static void InitializeBackgrounds()
    {
        for (var location = FirstLocation; location <= LocationCount; location++)
            if (Player.GetPlayerHideoutLayoutedBackgroundInLocation(location) is null)
                RecordStore.Instance.Save(new PlayerHideoutLayoutedBackgroundInLocationRecord { Id = 1, ResourceId = FirstBackground, DivisionId = location });
    }
}
