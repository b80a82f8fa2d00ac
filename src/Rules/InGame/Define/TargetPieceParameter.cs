namespace Ostra.InGame.Define.Parameter;

/// <summary>What has to be collected to beat a normal enemy: pieces, or a gimmick or status if one is given.</summary>
public readonly record struct TargetPieceParameter(
    PieceData PieceData, int Count, GimmickType GimmickType = GimmickType.None, PieceStatusType PieceStatusType = PieceStatusType.None);
