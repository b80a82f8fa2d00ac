using System.Text.Json.Serialization;

namespace Ostra.InGame.GimmickModel;

/// <summary>An entrance or exit for falling pieces; the two with the same id belong together.</summary>
[method: JsonConstructor]
public sealed class WarpGimmickModel(int x, int y, WarpType warpType, int warpId) : GimmickBase(x, y)
{
    /// <summary>
    /// How often pieces can fall through the warp until the board is checked for matches again.
    /// Without this limit, they would fall forever if an exit leads back to its own entrance.
    /// </summary>
    const int MaxWarpFallCount = 100;
    int _currentWarpFallCount;

    public override GimmickType Type => GimmickType.Warp;
    public override string ResourcePath => $"Prefab/InGame/Piece/Gimmick/Piece_Gimmick_Warp_{WarpType}";
    [JsonPropertyName("_warpType")] public WarpType WarpType { get; private set; } = warpType;
    [JsonPropertyName("_warpId")] public int WarpId { get; } = warpId;

    [JsonIgnore] public bool CanWarpFall => _currentWarpFallCount < MaxWarpFallCount;
    public void CountWarpFall() => _currentWarpFallCount++;
    public void SetWarpType(WarpType warpType) => WarpType = warpType;
    public override void ResetPass() => _currentWarpFallCount = 0;
}
