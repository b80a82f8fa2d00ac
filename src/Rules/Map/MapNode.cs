using System.Numerics;
using Ostra.InGame;

namespace Ostra;

/// <summary>One spot on a map. The map's view fills what it draws with.</summary>
public sealed class MapNode
{
    public int MapId { get; set; }
    /// <summary>Of what is played there.</summary>
    public StageKey Key { get; set; }
    /// <summary>0 where nothing is played.</summary>
    public int StageId => Key.StageId;
    /// <summary>The highest at which the player may meet an event's boss.</summary>
    public int MaxLevel { get; set; }
    public int StageDetailId { get; set; }
    public int LeaderCharacterId { get; set; }
    /// <summary>The leader stands here.</summary>
    public bool IsCurrent { get; set; }
    public string Label { get; set; } = "";
    public StageState LockState { get; set; }
    public ScoreRank ClearRank { get; set; }
    public int Score { get; set; }
    public NodeKind NodeType { get; set; }
    public IReadOnlyList<ICharacterEntity> Bosses { get; set; } = [];
    /// <summary>Where the way to the next map leads.</summary>
    public IMapNodeData? NextMapNode { get; set; }
    public int NpcUniqId { get; set; }
    public string StoryPath { get; set; } = "";
    /// <summary>What a boss has to say; empty for nothing.</summary>
    public string BalloonText { get; set; } = "";
    public CountryType Country { get; set; }
    /// <summary>What the stage gives for the event that collects it; 0 for nothing.</summary>
    public int CollectingItemId { get; set; }
    public Vector3 Position { get; set; }
    /// <summary>The way to this spot.</summary>
    public IReadOnlyList<Vector3> Path { get; set; } = [];
    public NodeEffect Appearance { get; set; }
    /// <summary>It was cleared just now. After a second victory over a boss, at the next level, the way is there already.</summary>
    public bool OpensTheWay => Appearance == NodeEffect.FirstClear && MaxLevel < 3;
    public bool IsNewlyUnlocked { get; set; }
    public Node? View { get; set; }
    public ClipPlayer? Animation { get; set; }
}

/// <param name="FilterColor">Tints the whole map.</param>
public sealed record MapFieldData(int MapId, int CurrentStageId, int ResourceMapId, string FilterColor, IReadOnlyList<MapNode> Nodes);
