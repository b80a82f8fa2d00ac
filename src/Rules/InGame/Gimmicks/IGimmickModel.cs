using System.Text.Json.Serialization;
using Ostra.InGame.GimmickModel;

namespace Ostra.InGame;

/// <summary>A feature of a board cell. Stages store gimmicks as these models; a battle plays with copies.</summary>
[JsonDerivedType(typeof(PipeGimmickModel), nameof(PipeGimmickModel))]
[JsonDerivedType(typeof(PlateGimmickModel), nameof(PlateGimmickModel))]
[JsonDerivedType(typeof(PaintGimmickModel), nameof(PaintGimmickModel))]
[JsonDerivedType(typeof(SteelFrameGimmickModel), nameof(SteelFrameGimmickModel))]
[JsonDerivedType(typeof(WarpGimmickModel), nameof(WarpGimmickModel))]
[JsonDerivedType(typeof(RailGimmickModel), nameof(RailGimmickModel))]
[JsonDerivedType(typeof(FallPieceRemoveGimmickModel), nameof(FallPieceRemoveGimmickModel))]
public interface IGimmickModel
{
    GimmickType Type { get; }
    string ResourcePath { get; }
    int X { get; }
    int Y { get; }
    /// <summary>Destroyed, and the view has caught up: the board drops the gimmick.</summary>
    bool IsDeletedView { get; }

    void ResetPass();
    /// <summary>A removed piece may damage the gimmick; true when that destroys it.</summary>
    bool TryDelete(IPieceModel? piece, bool force);
    /// <summary>The view has finished waiting for this piece's turn: what is shown follows what is.</summary>
    void OnPieceDeleted(IPieceModel piece);
    void SyncViewStrength();
    void SetStrength(int strength);
}
