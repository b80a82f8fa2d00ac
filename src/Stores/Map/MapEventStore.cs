using Shared.Utility;

namespace Ostra.Stores;

/// <param name="LapCleared">Whether the country's current lap, one round through all its maps, is now complete.</param>
public sealed record MapEvent(int ResourceAreaId, int ResourceMapId, CountryType Country, string MapName, bool LapCleared);

/// <summary>Tells the scene above the map what to celebrate. Subscribe before calling Fire.</summary>
public sealed class MapEventStore : LazySingleton<MapEventStore>
{
    public Signal<MapEvent> MapStarted { get; } = new();
    public Signal<MapEvent> MapCleared { get; } = new();
    public Signal<MapEvent> AreaCleared { get; } = new();
    public Signal<MapEvent> CountryCleared { get; } = new();

    /// <summary>
    /// Published instead of MapCleared and AreaCleared in the one area that celebrates both in one step. Says whether the area and the lap are complete.
    /// </summary>
    public Signal<(bool AreaCleared, bool LapCleared)> SpecialMapCleared { get; } = new();

    public void Fire(MapEventKind kind, int resourceAreaId, int resourceMapId, bool lapCleared, int mapId)
    {
        var map = MapMasterAPI.GetMap(mapId);
        var country = CountryUtility.CountryOf(mapId);
        var name = map?.MapName ?? "";
        switch (kind)
        {
            case MapEventKind.Start: MapStarted.Publish(new(resourceAreaId, resourceMapId, country, name, false)); break;
            case MapEventKind.Clear or MapEventKind.AreaClear when resourceAreaId == CommonConstants.GetInt("hokkaido_map_id"):
                SpecialMapCleared.Publish((kind == MapEventKind.AreaClear, lapCleared));
                break;
            case MapEventKind.Clear: MapCleared.Publish(new(resourceAreaId, resourceMapId, country, name, false)); break;
            case MapEventKind.AreaClear: AreaCleared.Publish(new(resourceAreaId, resourceMapId, country, name, lapCleared)); break;
            case MapEventKind.CountryClear:
                CountryCleared.Publish(new(resourceAreaId, 0, CountryUtility.CountryOf(resourceAreaId), "", true));
                break;
        }
    }
}
