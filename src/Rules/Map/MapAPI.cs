namespace Ostra;

/// <summary>Where the player is on each map, and which of its stories were shown.</summary>
public static class MapAPI
{
    /// <summary>Adds the first map to a new game.</summary>
    public static void Initialize()
    {
        if (Player.GetPlayerMapList(1) is { Count: > 0 }) return;
        Store.Add(new PlayerMapRecord { DivisionIndex = 1, AreaId = 11, MapId = 101, StageId = 1001, CountryId = (int)CountryType.Japan });
        Settings.Set(SettingKeys.LoadingImageCountryId, (int)CountryType.Japan);
    }

    /// <summary>Returns null if the country doesn't have this lap.</summary>
    public static List<IPlayerMapRecord>? FindMaps(int lap, CountryType country) => country switch
    {
        CountryType.Japan => Player.GetPlayerMapList(lap)?.ToList<IPlayerMapRecord>(),
        CountryType.America => Player.GetPlayerMapAmericaList(lap)?.ToList<IPlayerMapRecord>(),
        CountryType.Hawaii => Player.GetPlayerMapHawaiiList(lap)?.ToList<IPlayerMapRecord>(),
        CountryType.Re => Player.GetPlayerMapReList(lap)?.ToList<IPlayerMapRecord>(),
        _ => null,
    };

    public static List<IPlayerMapRecord> GetMaps(int lap, CountryType country) => FindMaps(lap, country) ?? [];
    public static List<IPlayerMapRecord> GetMapsOfMap(int mapId) =>
        GetMaps(MapMasterAPI.LapOfMapId(mapId), MapMasterAPI.CountryOfId(mapId));
    public static IPlayerMapRecord? GetMapRecord(int mapId) => GetMapsOfMap(mapId).Find(map => map.MapId == mapId);
    public static List<IPlayerMapRecord> GetMapsInArea(int areaId, int lap) =>
        [.. GetMaps(lap, MapMasterAPI.CountryOfId(areaId)).Where(map => map.AreaId == areaId)];

    public static List<int> GetLapsWithMaps(CountryType country)
    {
        var laps = new List<int>();
        for (var lap = 1; FindMaps(lap, country) is { } maps; lap++)
            if (maps.Count > 0) laps.Add(lap);
        return laps;
    }

    /// <summary>Returns the country with the highest number that the player has unlocked.</summary>
    public static CountryType GetCurrentCountry() =>
        Enum.GetValues<CountryType>().LastOrDefault(country => FindMaps(1, country) is { Count: > 0 });

    /// <summary>Records that the player is at this stage of its map now, even if they have been further.</summary>
    public static void RecordMapReached(int stageId) => Store.InTransaction(() =>
    {
        if (MapMasterAPI.GetStage(stageId) is not { } node) return;
        var lap = MapMasterAPI.LapOfMapId(node.MapId);
        var country = (CountryType)node.CountryId;
        if (FindMaps(lap, country) is not { } maps) return;
        var map = maps.Find(map => map.MapId == node.MapId);
        if (map is null)
        {
            map = NewRecord(null, country)!;
            map.Id = maps.Select(other => other.Id).DefaultIfEmpty().Max() + 1;
            map.DivisionIndex = lap;
            map.AreaId = node.AreaId;
            map.MapId = node.MapId;
            map.CountryId = node.CountryId;
        }
        map.StageId = node.StageId;
        SaveMap(map, country);
    });

    public static IPlayerMapRecord? NewRecord(IPlayerMapRecord? map, CountryType country) => country switch
    {
        CountryType.Japan => map ?? new PlayerMapRecord(),
        CountryType.America => map ?? new PlayerMapAmericaRecord(),
        CountryType.Hawaii => map ?? new PlayerMapHawaiiRecord(),
        CountryType.Re => map ?? new PlayerMapReRecord(),
        _ => null,
    };

    public static void SaveMap(IPlayerMapRecord map, CountryType country) => SaveMaps([map], country);

    public static void SaveMaps(IReadOnlyList<IPlayerMapRecord> maps, CountryType country)
    {
        switch (country)
        {
            case CountryType.Japan: Store.SaveList(maps.OfType<PlayerMapRecord>().ToList()); break;
            case CountryType.America: Store.SaveList(maps.OfType<PlayerMapAmericaRecord>().ToList()); break;
            case CountryType.Hawaii: Store.SaveList(maps.OfType<PlayerMapHawaiiRecord>().ToList()); break;
            case CountryType.Re: Store.SaveList(maps.OfType<PlayerMapReRecord>().ToList()); break;
        }
    }

    public static void SetStartStoryShown(int mapId, bool isShown) => Change(mapId, map => map.IsShownStartStory = isShown);
    public static void SetClearStoryShown(int mapId, bool isShown) => Change(mapId, map => map.IsShownClearStory = isShown);

    static void Change(int mapId, Action<IPlayerMapRecord> change) => Store.InTransaction(() =>
    {
        if (GetMapRecord(mapId) is not { } map) return;
        change(map);
        SaveMap(map, MapMasterAPI.CountryOfId(mapId));
    });
}
