/*
 * Looks up areas, maps and stages in the tables of the country and lap that an id names. Three
 * switches choose the tables by country and give null for a country without any, which the lookups
 * built on them turn into an empty list, null or false. Map lookups drop rows outside their period
 * or app version, and stage lookups by stage or map id first ask GetMap whether the map is open.
 * Openness is worked out anew on each call, so results can change while the game runs.
 */
namespace Ostra;

/// <summary>
/// How the home map is built: countries of laps, laps of areas, areas of maps, maps of nodes. Ids tell their country and lap.
/// </summary>
public static class MapMasterAPI
{
    static DataContainers Rows => DataContainers.Instance;

    public static CountryType CountryOfId(int id) => (CountryType)StageMasterAPI.GetCountry(id);
    public static int LapOfStageId(int stageId) => StageMasterAPI.GetLapNumber(stageId);

    /// <summary>
    /// Takes the country off the id, then divides what is left by the size of a lap, dropping the
    /// remainder. If the constants were 10000 and 100, for example, map 20305 would leave 305 and
    /// give lap 3. Stage ids must go through LapOfStageId instead.
    /// </summary>
    public static int LapOfMapId(int mapId)
    {
        var (country, lap) = (CommonConstants.GetInt("country_number"), CommonConstants.GetInt("map_lap_number"));
        // A constant of 0 would make the division throw, so the lap is then 0.
        return country == 0 || lap == 0 ? 0 : mapId % country / lap;
    }

    // Areas

    public static IReadOnlyList<IAreaMapData>? GetAreaEntities(CountryType country) => country switch
    {
        CountryType.Japan => Rows.Map.AreaMapList,
        CountryType.America => Rows.MapAmerica.AreaMapAmericaList,
        CountryType.Hawaii => Rows.MapHawaii.AreaMapHawaiiList,
        CountryType.Re => Rows.MapRe.AreaMapReList,
        _ => null,
    };

    /// <summary>
    /// Finds areas that aren't open as well, unlike GetMap; callers that need an open one have to
    /// check that themselves.
    /// </summary>
    public static IAreaMapData? GetArea(int areaId) => GetAreaEntities(CountryOfId(areaId))?.FirstOrDefault(area => area.AreaId == areaId);

    /// <summary>Counts the areas of the lap, those that aren't open yet too; -1 when the area is none of them.</summary>
    public static int IndexOfAreaInLap(int lap, IAreaMapData area) =>
        (GetAreaEntities((CountryType)area.CountryId) ?? []).Where(other => other.LapCount == lap).ToList().IndexOf(area);

    public static List<IAreaMapData> GetAvailableAreasOfLap(int lap, CountryType country) =>
        [.. (GetAreaEntities(country) ?? []).Where(area => area.LapCount == lap && IsAvailable(area))];

    /// <summary>
    /// One open area is enough. A country without tables has no areas and so is never open.
    /// </summary>
    public static bool IsCountryOpen(CountryType country) => (GetAreaEntities(country) ?? []).Any(IsAvailable);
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

    public static List<IMapData> GetAvailableMaps(int lap, CountryType country) => [.. (GetMapRowsOfLap(country, lap) ?? []).Where(IsAvailable)];
    public static List<IMapData> GetAvailableMapsOfMapLap(int mapId) => GetAvailableMaps(LapOfMapId(mapId), CountryOfId(mapId));
    /// <summary>
    /// The country comes from the area's id but the lap from the caller; if the area has no maps in
    /// that lap, the list is empty.
    /// </summary>
    public static List<IMapData> GetAvailableMapsOfArea(int areaId, int lap) =>
        [.. GetAvailableMaps(lap, CountryOfId(areaId)).Where(map => map.AreaId == areaId)];
    /// <summary>
    /// Null means either that there is no such map or that it isn't open now. The stage lookups
    /// below rely on this to hide the stages of closed maps.
    /// </summary>
    public static IMapData? GetMap(int mapId) =>
        (GetMapRowsOfLap(CountryOfId(mapId), LapOfMapId(mapId)) ?? []).FirstOrDefault(map => map.MapId == mapId && IsAvailable(map));

    // Nodes. A node is there when its map is.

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

    public static IMapNodeData? GetStage(int stageId) =>
        GetStagesOfStageLap(stageId).FirstOrDefault(node => node.StageId == stageId) is { } node && GetMap(node.MapId) is not null ? node : null;

    public static List<IMapNodeData> GetStagesOfMap(int mapId) =>
        GetMap(mapId) is null ? [] : [.. GetStagesOfMapLap(mapId).Where(node => node.MapId == mapId)];

    /// <summary>
    /// First in the order of the table, which isn't sorted here.
    /// </summary>
    public static IMapNodeData? GetFirstStageOfMap(int mapId) =>
        GetMap(mapId) is null ? null : GetStagesOfMapLap(mapId).FirstOrDefault(node => node.MapId == mapId);

    /// <summary>
    /// Reads lap 1 without asking whether its map is open, and returns 0 if the country has no
    /// stages there.
    /// </summary>
    public static int GetFirstStageIdOfCountry(CountryType country) => GetStages(1, country) is [var first, ..] ? first.StageId : 0;

    /// <summary>Where the road goes on after a map: in the next one, or in the next lap when that is open.</summary>
    public static IMapNodeData? GetFirstStageOfNextMap(int mapId)
    {
        var (lap, country) = (LapOfMapId(mapId), CountryOfId(mapId));
        // Map ids within a lap are taken to be consecutive: after map 105 comes 106. If 106 is
        // missing or closed, the search moves on to the next lap.
        var next = GetMap(mapId + 1);
        if (next is null) lap++;
        // After the last lap there are no stages, and a lap without an open map counts as closed;
        // both end the road with null.
        if (GetStages(lap, country) is not [var first, ..] stages || GetAvailableMaps(lap, country).Count == 0) return null;
        // In a new lap, the target is the map of the first stage row, as the id of its first map
        // can't be had by counting on.
        var target = next?.MapId ?? first.MapId;
        return stages.FirstOrDefault(node => node.MapId == target);
    }

    static bool IsAvailable(IAreaMapData area) => TimeUtility.IsWithinPeriodForVersion(area.StartDate, area.EndDate, area.VersionIos, area.VersionAndroid);
    static bool IsAvailable(IMapData map) => TimeUtility.IsWithinPeriodForVersion(map.StartDate, map.EndDate, map.VersionIos, map.VersionAndroid);
}
