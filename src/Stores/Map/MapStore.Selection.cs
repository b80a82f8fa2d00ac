using Ostra.InGame;

namespace Ostra.Stores;

/// <summary>This part: the countries, laps, areas and maps to which the player can go.</summary>
partial class MapStore
{
    public Signal<AreaSelectData> AreaSelectReady { get; } = new();
    public Signal<AreaSelectData> MapSelectReady { get; } = new();
    public Signal<AbroadAreaSelect> AbroadAreaSelectReady { get; } = new();
    public Signal<IReadOnlyList<AbroadAreaEntry>> AbroadMapSelectReady { get; } = new();
    public Signal<CountrySelectData> CountrySelectReady { get; } = new();

    /// <summary>Countries with many maps list them by area.</summary>
    static bool IsListedByArea(CountryType country) => country is CountryType.Japan or CountryType.Re;

    void OnShowAreaSelect(ShowAreaSelectAction action)
    {
        var lap = MapAPI.GetLapsWithMaps(action.Country).Count;
        if (IsListedByArea(action.Country)) AreaSelectReady.Publish(SelectAreas(lap, action.Country));
        else AbroadAreaSelectReady.Publish(new(AreaId, SelectAbroad(lap, action.Country), action.Country));
    }

    void OnShowMapSelect(ShowMapSelectAction action)
    {
        if (IsListedByArea(action.Country)) MapSelectReady.Publish(SelectAreas(action.Lap, action.Country));
    }

    void OnShowCountrySelect(ShowCountrySelectAction action)
    {
        var lap = Math.Max(1, MapAPI.GetLapsWithMaps(CountryType.Japan).Count);
        CountrySelectReady.Publish(new(SelectAreas(lap, CountryType.Japan).Areas,
            [.. MapMasterAPI.GetOpenCountries().Select(Describe)], StageClearPassMasterAPI.GetOpenPasses().Count > 0));
    }

    static CountryEntry Describe(CountryType country)
    {
        var isLocked = !IsOpenedByPredecessor(country);
        var isNew = !isLocked && country != CountryType.Japan && !StatusMapAPI.IsOpened(country);
        return new(country, isLocked, isNew,
            country == CountryType.Japan ? "" : CommonTexts.GetText($"area_cell_{LowerName(country)}_lock_text"));
    }

    static string LowerName(CountryType country) => country.ToString().ToLowerInvariant();

    AreaSelectData SelectAreas(int lap, CountryType country)
    {
        var areas = MapMasterAPI.GetAvailableAreasOfLap(lap, country);
        var maps = areas.ConvertAll(area => MapMasterAPI.GetAvailableMapsOfArea(area.AreaId, lap));
        var uncleared = maps.FindIndex(ofArea => ofArea.Exists(map => !StageAPI.IsMapBossCleared(map.MapId)));
        var entries = new List<AreaEntry>();
        foreach (var (i, area) in areas.Index())
        {
            if (MapAPI.GetMapsInArea(area.AreaId, lap) is not { Count: > 0 } reached) continue;
            var cleared = maps[i].TakeWhile(map => StageAPI.IsMapBossCleared(map.MapId));
            var reachedMaps = maps[i].Join(reached, map => map.MapId, record => record.MapId, Describe);
            entries.Add(new(i, area.AreaId, area.ResourceAreaId, area.AreaName, ClearedMapCount: cleared.Count(), MapCount: maps[i].Count,
                Maps: [.. reachedMaps], ResourceMapIds: maps[i].ConvertAll(map => map.ResourceMapId)));
        }
        return new(country, lap, MapAPI.GetLapsWithMaps(country), areas.Count, uncleared < 0 ? areas.Count : uncleared, entries,
            Math.Max(0, areas.FindIndex(area => area.AreaId == AreaId)), StatusMapAPI.IsOpened(country));
    }

    MapEntry Describe(IMapData map, IPlayerMapRecord record)
    {
        var (stages, cleared, rankS) = CountStages(map.MapId);
        var secrets = Secrets(map.MapId);
        return new(MapNodes.NumberOf(map.MapId), map.MapName, map.ResourceMapId, map.MapId == MapId, stages, cleared, rankS, secrets.Count,
            AreAllRankS(secrets), record.StageId);
    }

    static List<AbroadAreaEntry> SelectAbroad(int lap, CountryType country)
    {
        var laps = MapAPI.GetLapsWithMaps(country);
        return MapMasterAPI.GetAvailableAreasOfLap(lap, country).ConvertAll(area =>
        {
            var open = MapMasterAPI.GetAvailableMapsOfArea(area.AreaId, lap).Select(DescribeAbroad);
            var coming = MapMasterAPI.GetComingMapsOfArea(area.AreaId, lap)
                .Select(map => new AbroadMapEntry(BossOf(map.MapId), isComingSoon: true));
            return new AbroadAreaEntry(lap, country, area.AreaId, area.AreaName, [.. open, .. coming], laps);
        });
    }

    static AbroadMapEntry DescribeAbroad(IMapData map)
    {
        var (stages, cleared, rankS) = CountStages(map.MapId);
        var boss = BossOf(map.MapId);
        var record = MapAPI.GetMapRecord(map.MapId);
        var face = boss == 0 ? 0 : MapNodes.BuildBossList(boss).FirstOrDefault()?.UniqId ?? 0;
        return new(face, boss, map.MapName, stages, cleared, rankS, IsNew: record is { IsShownStartStory: false }, IsLocked: record is null,
            AreAllRankS(Secrets(map.MapId)));
    }

    static int BossOf(int mapId) =>
        MapMasterAPI.GetStagesOfMapLap(mapId)
            .FirstOrDefault(node => node.MapId == mapId && node.NodeType == (int)NodeKind.Boss)?.StageId ?? 0;
    static List<int> Secrets(int mapId) =>
        [.. MapMasterAPI.GetStagesOfMap(mapId).Where(node => node.NodeType == (int)NodeKind.Secret).Select(node => node.StageId)];
    static bool AreAllRankS(List<int> stages) =>
        stages.Count > 0 && stages.TrueForAll(stage => StageAPI.GetStage(stage) is { ClearRank: (int)ScoreRank.S });
}
