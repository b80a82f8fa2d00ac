using System.Text.Json.Serialization;

namespace Ostra.InGame.GimmickModel;

/// <summary>An exit through which fall pieces leave the board.</summary>
[method: JsonConstructor]
public sealed class FallPieceRemoveGimmickModel(int x, int y) : GimmickBase(x, y)
{
    public override GimmickType Type => GimmickType.FallPieceRemove;
    public override string ResourcePath => "Prefab/InGame/Piece/Fall/Piece_Fall_Arrow";
}
