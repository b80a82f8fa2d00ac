using Ostra.InGame;

namespace Ostra.Stores;

/// <summary>Builds the map nodes of a district of a marathon, with the player's progress.</summary>
static class MarathonMapNodes
{
    /// <summary>Returns one node per row in the same order, because the positions in the map's layout are in that order too.</summary>
    public static List<MapNode> Build(int eventId, int detailId, int layout, int stayStage, int leader)
    {
        var collected = StageRewardMasterAPI.HasCollectingItemTermReward()
            ? CollectingMasterAPI.GetCollectingEntityAt(TimeUtility.NowSeconds)?.ItemId ?? 0 : 0;
        return
        [
            .. MarathonMapAPI.GetMapNodeEntitiesOfDetail(detailId).Select(row => (NodeKind)row.NodeType switch
            {
                NodeKind.Normal or NodeKind.Boss => Stage(row, stayStage, leader, collected),
                NodeKind.NextMap when MarathonMapAPI.GetFirstMapNodeEntityOfNextDetail(detailId) is not null => new()
                {
                    MapId = detailId, NodeType = NodeKind.NextMap,
                    LockState = MarathonStageAPI.IsBossCleared(eventId, detailId, 1) ? StageState.UnLock : StageState.Lock,
                },
                // An empty node, because the layout has a position for it.
                _ => new MapNode(),
            }),
            .. MapStoryAPI.GetExtraStoriesOf(layout).Select(npc => MapNodes.CreateNpc(npc.UniqId, npc.StoryPath)),
        ];
    }

    static MapNode Stage(MarathonMapNodeEntity row, int stayStage, int leader, int collected)
    {
        var isBoss = row.NodeType == (int)NodeKind.Boss;
        var best = MarathonStageAPI.FindHighestLevel(row.MarathonId, row.MarathonStageId);
        var key = new StageKey(StageType.Marathon, row.MarathonStageId, row.MarathonId, best?.StageLevel ?? (isBoss ? 1 : 0));
        return new()
        {
            Key = key, MapId = row.MarathonDetailId, NodeType = (NodeKind)row.NodeType, MaxLevel = key.Level, LeaderCharacterId = leader,
            IsCurrent = row.MarathonStageId == stayStage,
            Label = LabelOf(row), LockState = (StageState)(MarathonStageAPI.Find(row.MarathonId, row.MarathonStageId)?.StageState ?? 0),
            ClearRank = (ScoreRank)(best?.ClearRank ?? 0),
            Score = best?.Score ?? 0, Bosses = isBoss ? BossesOf(key) : [],
            StoryPath = isBoss ? MarathonStoryMasterAPI.GetBossStoryPath(row.MarathonId, row.MarathonDetailId) : "",
            BalloonText = row.BalloonMessage == "0" ? "" : row.BalloonMessage, CollectingItemId = collected,
        };
    }

    /// <summary>The district and the number of the stage in it, such as 2-10.</summary>
    public static string LabelOf(MarathonMapNodeEntity spot)
    {
        var stages = MarathonMapAPI.GetMapNodeEntitiesOfDetail(spot.MarathonDetailId)
            .Where(node => (NodeKind)node.NodeType is NodeKind.Normal or NodeKind.Boss).ToList();
        return $"{MarathonMasterAPI.GetAreaNumber(spot.MarathonDetailId)}-{stages.IndexOf(spot) + 1}";
    }

    public static List<ICharacterEntity> BossesOf(StageKey stage) =>
    [
        .. StageKind.Of(stage.Type).BuildParameter(stage).Enemies.Where(enemy => enemy.Type.IsBoss())
            .Select(enemy => CharacterMasterAPI.GetCharacterEntity(enemy.CharacterUniqId)).OfType<ICharacterEntity>(),
    ];
}
