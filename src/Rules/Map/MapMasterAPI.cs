namespace Ostra;

/// <summary>
/// The structure of the home map: countries consist of laps, laps of areas, areas of maps, and maps of nodes. Ids contain the country and the lap.
/// </summary>
public static class MapMasterAPI
{
    static readonly MasterIndex<IMapData, int> Maps = new(map => map.MapId);
    static readonly MasterIndex<IMapNodeData, int> NodesByStage = new(node => node.StageId), NodesByMap = new(node => node.MapId);

    static DataContainers Rows => DataContainers.Instance;

    public static CountryType CountryOfId(int id) => (CountryType)StageMasterAPI.GetCountry(id);
    public static int LapOfStageId(int stageId) => StageMasterAPI.GetLapNumber(stageId);

    public static int LapOfMapId(int mapId)
    {
        var country = CommonConstants.GetInt("country_number");
        var lap = CommonConstants.GetInt("map_lap_number");
        return country == 0 || lap == 0 ? 0 : mapId % country / lap;
    }

    public static string GetCountryTitle(CountryType country) =>
        CommonTexts.GetText($"map_country_name_{country.ToString().ToLowerInvariant()}_title");

    /// <summary>Returns the rewards for clearing each lap of the country.</summary>
    public static List<CountryLapClearRewardItemEntity> GetLapRewards(CountryType country) =>
        [.. Rows.Outgame.CountryLapClearRewardItemList.OrEmpty().Where(reward => reward.CountryId == (int)country)];

    // Areas

    public static IReadOnlyList<IAreaMapData>? GetAreaEntities(CountryType country) => country switch
    {
        CountryType.Japan => Rows.Map.AreaMapList,
        CountryType.America => Rows.MapAmerica.AreaMapAmericaList,
        CountryType.Hawaii => Rows.MapHawaii.AreaMapHawaiiList,
        CountryType.Re => Rows.MapRe.AreaMapReList,
        _ => null,
    };

    /// <summary>Returns the title of a stage's area and district, as it is displayed.</summary>
    public static string TitleOf(string area, string district) => LocalizedText.Format("map-master-api-title", area, district);

    public static IAreaMapData? GetArea(int areaId) => GetAreaEntities(CountryOfId(areaId))?.FirstOrDefault(area => area.AreaId == areaId);

    /// <summary>Returns the area's index in the lap, counting areas that aren't open yet, or -1 if it isn't part of the lap.</summary>
    public static int IndexOfAreaInLap(int lap, IAreaMapData area) =>
        (GetAreaEntities((CountryType)area.CountryId) ?? []).Where(other => other.LapCount == lap).ToList().IndexOf(area);

    public static List<IAreaMapData> GetAvailableAreasOfLap(int lap, CountryType country) =>
        [.. (GetAreaEntities(country) ?? []).Where(area => area.LapCount == lap && area.IsOpen())];

    public static bool IsCountryOpen(CountryType country) => (GetAreaEntities(country) ?? []).Any(area => area.IsOpen());
    public static List<CountryType> GetOpenCountries() => [.. Enum.GetValues<CountryType>().Where(IsCountryOpen)];

    // Maps

    public static IReadOnlyList<IMapData>? GetMapRowsOfLap(CountryType country, int lap) => country switch
    {
        CountryType.Japan => Rows.Map.GetMapList(lap),
        CountryType.America => Rows.MapAmerica.GetMapAmericaList(lap),
        CountryType.Hawaii => Rows.MapHawaii.GetMapHawaiiList(lap),
        CountryType.Re => Rows.MapRe.GetMapReList(lap),
        _ => null,
    };

    public static List<IMapData> GetAvailableMaps(int lap, CountryType country) =>
        [.. (GetMapRowsOfLap(country, lap) ?? []).Where(map => map.IsOpen())];
    public static List<IMapData> GetAvailableMapsOfMapLap(int mapId) => GetAvailableMaps(LapOfMapId(mapId), CountryOfId(mapId));
    public static List<IMapData> GetAvailableMapsOfArea(int areaId, int lap) =>
        [.. GetAvailableMaps(lap, CountryOfId(areaId)).Where(map => map.AreaId == areaId)];
    /// <summary>Returns the maps with a start date in the future.</summary>
    public static List<IMapData> GetComingMapsOfArea(int areaId, int lap) =>
        [.. (GetMapRowsOfLap(CountryOfId(areaId), lap) ?? [])
            .Where(map => map.AreaId == areaId && TimeUtility.ParseToSeconds(map.StartDate) > TimeUtility.NowSeconds)];
    public static IMapData? GetMap(int mapId) =>
        Maps.All(GetMapRowsOfLap(CountryOfId(mapId), LapOfMapId(mapId)), mapId).FirstOrDefault(map => map.IsOpen());

    // Nodes. A node is available if its map is.

    public static IReadOnlyList<IMapNodeData>? GetStageRowsOfLap(CountryType country, int lap) => country switch
    {
        CountryType.Japan => Rows.Map.GetMapNodeList(lap),
        CountryType.America => Rows.MapAmerica.GetMapAmericaNodeList(lap),
        CountryType.Hawaii => Rows.MapHawaii.GetMapHawaiiNodeList(lap),
        CountryType.Re => Rows.MapRe.GetMapReNodeList(lap),
        _ => null,
    };

    public static IReadOnlyList<IMapNodeData> GetStages(int lap, CountryType country) => GetStageRowsOfLap(country, lap) ?? [];
    public static IReadOnlyList<IMapNodeData> GetStagesOfStageLap(int stageId) => GetStages(LapOfStageId(stageId), CountryOfId(stageId));
    public static IReadOnlyList<IMapNodeData> GetStagesOfMapLap(int mapId) => GetStages(LapOfMapId(mapId), CountryOfId(mapId));

    public static IMapNodeData? GetStage(int stageId)
    {
        var node = NodesByStage.Find(GetStagesOfStageLap(stageId), stageId);
        if (node is null) return null;
        return GetMap(node.MapId) is null ? null : node;
    }

    public static IReadOnlyList<IMapNodeData> GetStagesOfMap(int mapId) =>
        GetMap(mapId) is null ? [] : NodesByMap.All(GetStagesOfMapLap(mapId), mapId);
    public static IMapNodeData? GetFirstStageOfMap(int mapId) => GetStagesOfMap(mapId) is [var first, ..] ? first : null;

    public static int GetFirstStageIdOfCountry(CountryType country) => GetStages(1, country) is [var first, ..] ? first.StageId : 0;

    /// <summary>
    /// Returns the first stage of the next map, or after the last map, of the next lap. Returns null while that is closed.
    /// </summary>
    public static IMapNodeData? GetFirstStageOfNextMap(int mapId)
    {
        var lap = LapOfMapId(mapId);
        var country = CountryOfId(mapId);
        if (Maps.Find(GetMapRowsOfLap(country, lap), mapId + 1) is not null) return GetFirstStageOfMap(mapId + 1);
        if (GetStages(lap + 1, country) is not [var first, ..]) return null;
        return GetAvailableMaps(lap + 1, country).Count > 0 ? first : null;
    }
}
