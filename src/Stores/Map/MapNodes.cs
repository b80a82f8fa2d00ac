using Ostra.InGame;

namespace Ostra.Stores;

/// <summary>Builds the spots of a map, with the player's progress on them.</summary>
static class MapNodes
{
    /// <summary>The data that all spots of a map share.</summary>
    /// <param name="FrontierStageId">The stage where the leader stands.</param>
    public sealed record Place(IMapData Map, int FrontierStageId, int LeaderCharacterId);

    /// <summary>Returns the stages and the way to the next map, followed by the people on the map.</summary>
    public static List<MapNode> Build(Place place)
    {
        var map = place.Map;
        var country = (CountryType)place.Map.CountryId;
        var stages = StageAPI.GetStages(map.DivisionIndex, country).ToDictionary(stage => stage.StageId);
        var collected = StageRewardMasterAPI.HasCollectingItemTermReward()
            ? CollectingMasterAPI.GetCollectingEntityAt(TimeUtility.NowSeconds)?.ItemId ?? 0 : 0;
        var number = NumberOf(map.MapId);
        var position = 1;
        var nodes = new List<MapNode>();
        foreach (var row in MapMasterAPI.GetStagesOfMap(map.MapId))
        {
            var kind = (NodeKind)row.NodeType;
            if (kind == NodeKind.NextMap) nodes.Add(CreateExit(map, country));
            if (kind is not (NodeKind.Normal or NodeKind.Boss or NodeKind.Secret)) continue;
            var stage = stages.GetValueOrDefault(row.StageId);
            nodes.Add(new()
            {
                MapId = map.MapId, Key = new(StageType.Normal, row.StageId), NodeType = kind, Country = country,
                LeaderCharacterId = place.LeaderCharacterId,
                StageDetailId = NumberText.OrZero(StageMasterAPI.GetMapStage(row.StageId)?.StageDetailId),
                IsCurrent = row.StageId == place.FrontierStageId,
                Label = kind == NodeKind.Secret ? $"{number}-?" : $"{number}-{position++}",
                LockState = (StageState)(stage?.StageState ?? 0), ClearRank = (ScoreRank)(stage?.ClearRank ?? 0), Score = stage?.Score ?? 0,
                Bosses = kind == NodeKind.Boss ? BuildBossList(row.StageId) : [],
                StoryPath = kind == NodeKind.Boss ? MapStoryAPI.GetBossStoryPath(map.ResourceMapId, map.DivisionIndex) : "",
                CollectingItemId = collected,
            });
        }
        nodes.AddRange(MapStoryAPI.GetNpcStoriesOf(map.ResourceMapId).Select(npc => CreateNpc(npc.UniqId, npc.StoryPath)));
        return nodes;
    }

    /// <summary>Creates the spot of a person who has a story to tell.</summary>
    public static MapNode CreateNpc(int uniqId, string storyPath) =>
        new() { NodeType = NodeKind.NPC, LockState = StageState.UnLock, NpcUniqId = uniqId, StoryPath = storyPath };

    /// <summary>
    /// Creates the spot that leads to the next map. If this map is cleared, the next one is unlocked here, even if it was added later by an update.
    /// </summary>
    static MapNode CreateExit(IMapData map, CountryType country)
    {
        var isCleared = StageAPI.IsMapBossCleared(map.MapId);
        var next = MapMasterAPI.GetFirstStageOfNextMap(map.MapId);
        if (isCleared && next is not null && MapAPI.GetMapRecord(next.MapId) is null) StageAPI.UnlockStage(next.StageId);
        return new()
        {
            MapId = map.MapId, NodeType = NodeKind.NextMap, Country = country, NextMapNode = next,
            LockState = isCleared ? StageState.UnLock : StageState.Lock
        };
    }

    /// <summary>Returns the number of a map. Maps are numbered through all laps of a country.</summary>
    public static int NumberOf(int mapId)
    {
        var lap = MapMasterAPI.LapOfMapId(mapId);
        var perLap = CommonConstants.GetInt("map_lap_number");
        var mapsInLap = MapMasterAPI.GetMapRowsOfLap(MapMasterAPI.CountryOfId(mapId), lap)?.Count ?? 0;
        return (perLap == 0 ? mapId : mapId % perLap) + mapsInLap * Math.Max(0, lap - 1);
    }

    public static List<ICharacterEntity> BuildBossList(int stageId) =>
    [
        .. StageMasterAPI.BuildMapStageParameter(stageId, withEnemies: true).Enemies.Where(enemy => enemy.Type.IsBoss())
            .Select(enemy => CharacterMasterAPI.GetCharacterEntity(enemy.CharacterUniqId)).OfType<ICharacterEntity>(),
    ];

    public static void ApplyLayout(MapLayout layout, IReadOnlyList<MapNode> nodes)
    {
        foreach (var (node, position) in nodes.Zip(layout.Nodes.Concat(layout.NpcNodes))) node.Position = position;
        foreach (var (node, road) in nodes.Zip(layout.Roads)) node.Path = road;
    }

    /// <summary>Returns the effect for the spot of the stage that was just played.</summary>
    public static NodeEffect EffectOf(bool isFirstClear, bool isRankUp)
    {
        if (isFirstClear) return NodeEffect.FirstClear;
        return isRankUp ? NodeEffect.RankUp : NodeEffect.None;
    }

    /// <summary>Marks the spot that is unlocked by a first clear, so that it opens before the player's eyes.</summary>
    public static void MarkNewlyUnlocked(IReadOnlyList<MapNode> nodes)
    {
        var index = nodes.ToList().FindIndex(node => node.OpensTheWay);
        if (index < 0) return;
        var opened = nodes[index].NodeType switch
        {
            NodeKind.Boss => nodes.FirstOrDefault(node => node.NodeType == NodeKind.NextMap),
            NodeKind.Normal => nodes.ElementAtOrDefault(index + 1),
            _ => null,
        };
        if (opened is not null) opened.IsNewlyUnlocked = true;
    }
}
