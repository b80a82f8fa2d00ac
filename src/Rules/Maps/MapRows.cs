namespace Ostra;

/// <summary>Each country has tables of its own, one for each lap; this reads whichever holds a map or a stage.</summary>
static class MapRows
{
    static DataContainers Rows => DataContainers.Instance;

    /// <summary>The stage with which a map ends; none on a map that doesn't exist.</summary>
    public static int? BossStageOf(CountryType country, int mapId) =>
        Nodes(country, LapOfMap(mapId)).FirstOrDefault(node => node.MapId == mapId && node.NodeType == (int)NodeKind.Boss)?.StageId;

    public static int ClearCount(CountryType country, int stageId) =>
        Stages(country, StageMasterAPI.GetLapNumber(stageId)).FirstOrDefault(stage => stage.StageId == stageId)?.ClearCount ?? 0;

    static int LapOfMap(int mapId)
    {
        var (country, lap) = (CommonConstants.GetInt("country_number"), CommonConstants.GetInt("map_lap_number"));
        return country == 0 || lap == 0 ? 0 : mapId % country / lap;
    }

    static IEnumerable<IMapNodeData> Nodes(CountryType country, int lap) => country switch
    {
        CountryType.Japan => Rows.Map.GetMapNodeList(lap).OrEmpty(),
        CountryType.America => Rows.MapAmerica.GetMapAmericaNodeList(lap).OrEmpty(),
        CountryType.Hawaii => Rows.MapHawaii.GetMapHawaiiNodeList(lap).OrEmpty(),
        CountryType.Re => Rows.MapRe.GetMapReNodeList(lap).OrEmpty(),
        _ => [],
    };

    static IEnumerable<IPlayerStageRecord> Stages(CountryType country, int lap) => country switch
    {
        CountryType.Japan => Rows.PlayerData.GetPlayerStageList(lap) ?? [],
        CountryType.America => Rows.PlayerData.GetPlayerStageAmericaList(lap) ?? [],
        CountryType.Hawaii => Rows.PlayerData.GetPlayerStageHawaiiList(lap) ?? [],
        CountryType.Re => Rows.PlayerData.GetPlayerStageReList(lap) ?? [],
        _ => [],
    };
}
