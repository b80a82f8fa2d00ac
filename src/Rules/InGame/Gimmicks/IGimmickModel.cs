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
    /// <summary>Whether the gimmick is already shown as destroyed. The board then removes it.</summary>
    bool IsDeletedView { get; }

    void ResetPass();
    /// <summary>Lets a removed piece damage the gimmick. Returns true if that destroys it.</summary>
    bool TryDelete(IPieceModel? piece, bool force);
    /// <summary>Called when the piece's removal is shown: the gimmick's view may now show the damage.</summary>
    void OnPieceDeleted(IPieceModel piece);
    void SyncViewStrength();
    void SetStrength(int strength);
}
