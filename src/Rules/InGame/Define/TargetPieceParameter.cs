namespace Ostra.InGame.Define.Parameter;

/// <summary>What a normal enemy wants collected: pieces, or a gimmick or status when one is named.</summary>
public readonly record struct TargetPieceParameter(
    PieceData PieceData, int Count, GimmickType GimmickType = GimmickType.None, PieceStatusType PieceStatusType = PieceStatusType.None);
