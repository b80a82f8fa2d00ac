namespace Ostra.InGame;

/// <summary>A piece for the player to bring down to an exit. Effects can't hit it. Comments call it a clover; the screen shows a parcel.</summary>
public sealed class FallPieceModel(IReadOnlyList<IGimmickModel> gimmicks, BoardCell cell, BoardCell generatePosition)
    : PieceModel(PieceColor.None, PieceType.Fall, cell, generatePosition: generatePosition)
{
    public override bool CanBeTargeted => false;

    /// <summary>Whether the piece can be removed. Right under a warp entrance it can't: there, it is on its way through the warp.</summary>
    public override bool CanDelete
    {
        get
        {
            if (IsDeleteBlocked) return false;
            for (var i = 0; i < gimmicks.Count; i++)
                if (gimmicks[i] is WarpGimmickModel warp && warp.X == Cell.X && warp.Y == Cell.Y - 1) return warp.WarpType != WarpType.In;
            return true;
        }
    }

    public override bool IsOnRemoveCell
    {
        get
        {
            for (var i = 0; i < gimmicks.Count; i++)
                if (gimmicks[i].Type == GimmickType.FallPieceRemove && gimmicks[i].X == Cell.X && gimmicks[i].Y == Cell.Y) return true;
            return false;
        }
    }

    public override PieceModel CreateCopy(BoardCell generatePosition) => new FallPieceModel(gimmicks, Cell, GeneratePosition);
}
