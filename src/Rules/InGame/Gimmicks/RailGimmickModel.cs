using System.Text.Json.Serialization;

namespace Ostra.InGame.GimmickModel;

/// <summary>One cell of a conveyor; what leaves its end comes back in at its start.</summary>
[method: JsonConstructor]
public sealed class RailGimmickModel(int x, int y, RailType railType, int railGroupId, bool isStart, bool isEnd, RailType prevRailType)
    : GimmickBase(x, y)
{
    public RailGimmickModel(int x, int y, RailType railType, bool isStart, bool isEnd)
        : this(x, y, railType, 0, isStart, isEnd, RailType.None) { }

    public override GimmickType Type => GimmickType.Rail;
    public override string ResourcePath => "Prefab/InGame/Piece/Gimmick/Piece_Gimmick_Rail";
    [JsonPropertyName("_railType")] public RailType RailType { get; } = railType;
    [JsonPropertyName("_railGroupId")] public int RailGroupId { get; } = railGroupId;
    [JsonPropertyName("_isStart")] public bool IsStart { get; private set; } = isStart;
    [JsonPropertyName("_isEnd")] public bool IsEnd { get; } = isEnd;
    [JsonPropertyName("_prevRailType")] public RailType PrevRailType { get; private set; } = prevRailType;

    public void SetIsStart(bool isStart) => IsStart = isStart;
    public void SetPrevRailType(RailType railType) => PrevRailType = railType;
}
