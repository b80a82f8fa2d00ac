using System.Numerics;
using Ostra.InGame;

namespace Ostra;

/// <summary>One spot on a map. The map's view sets <see cref="View"/> and <see cref="Animation"/>.</summary>
public sealed class MapNode
{
    public int MapId { get; set; }
    /// <summary>The stage that is played there.</summary>
    public StageKey Key { get; set; }
    /// <summary>0 for a spot without a stage.</summary>
    public int StageId => Key.StageId;
    /// <summary>The highest level at which the player can play an event's boss.</summary>
    public int MaxLevel { get; set; }
    public int StageDetailId { get; set; }
    public int LeaderCharacterId { get; set; }
    /// <summary>Whether the team's leader stands here.</summary>
    public bool IsCurrent { get; set; }
    public string Label { get; set; } = "";
    public StageState LockState { get; set; }
    public ScoreRank ClearRank { get; set; }
    public int Score { get; set; }
    public NodeKind NodeType { get; set; }
    public IReadOnlyList<ICharacterEntity> Bosses { get; set; } = [];
    /// <summary>The stage that the way to the next map leads to.</summary>
    public IMapNodeData? NextMapNode { get; set; }
    public int NpcUniqId { get; set; }
    public string StoryPath { get; set; } = "";
    /// <summary>A boss's speech bubble, or empty.</summary>
    public string BalloonText { get; set; } = "";
    public CountryType Country { get; set; }
    /// <summary>The item that the stage gives for a collecting event, or 0.</summary>
    public int CollectingItemId { get; set; }
    public Vector3 Position { get; set; }
    /// <summary>The road from this spot to the next.</summary>
    public IReadOnlyList<Vector3> Path { get; set; } = [];
    public NodeEffect Appearance { get; set; }
    /// <summary>
    /// Whether the player has just opened the road to the next spot, by clearing the stage for the first time. An event's boss
    /// opens it only at level 1, after which <see cref="MaxLevel"/> is at most 2. At higher levels, the road is already open.
    /// </summary>
    public bool OpensTheWay => Appearance == NodeEffect.FirstClear && MaxLevel < 3;
    public bool IsNewlyUnlocked { get; set; }
    public Node? View { get; set; }
    public ClipPlayer? Animation { get; set; }
}

/// <param name="FilterColor">Tints the whole map.</param>
public sealed record MapFieldData(int MapId, int CurrentStageId, int ResourceMapId, string FilterColor, IReadOnlyList<MapNode> Nodes);
