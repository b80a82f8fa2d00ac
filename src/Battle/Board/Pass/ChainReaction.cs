namespace Ostra.InGame;

/// <summary>Hits pieces, and fires the special ones among them, which hit others in turn.</summary>
sealed class ChainReaction(BoardGrid grid, PaintSpread paint, SeededRandom random)
{
    /// <summary>
    /// Hits a piece. The first hit of a pass sets off a special piece, which then hits its own targets, and
    /// so on, depth first. The delay is the piece's position in the wave in which views remove the pieces.
    /// </summary>
    public void ActivatePiece(PieceModel piece, PieceModel? source, int delay)
    {
        piece.AddHit(source, delay);
        // A chained piece stays, and what it hit would wait for ever for it to go.
        if (piece.HitCount > 1 || !piece.IsSpecial || piece.IsDeleteBlocked) return;

        var type = piece.Type;
        var targets = piece.ComputeTargets(grid);
        foreach (var target in targets) ReachByTrail(piece, type, target);

        var number = 0;
        foreach (var target in targets.OrderBy(target => target.Cell.Y).ThenBy(target => target.Cell.X))
        {
            ActivatePiece(target, piece, DelayOf(piece, type, target, delay, number++));
            paint.ApplyEffectToPaint(piece);
        }
    }

    void ReachByTrail(PieceModel source, PieceType type, PieceModel target)
    {
        switch (type)
        {
            case PieceType.Fire or PieceType.FireFire:
                target.SetEffectSourceCell(source.Cell);
                break;
            case PieceType.FireKick when !target.HasStatuses:
                target.SetType(random.Range(0, 2) == 1 ? PieceType.KickHorizontal : PieceType.KickVertical);
                target.SetEffectSourceCell(source.Cell);
                break;
            case PieceType.FirePunch when !target.HasStatuses:
                target.SetType(PieceType.Punch);
                target.SetEffectSourceCell(source.Cell);
                break;
        }
    }

    static int DelayOf(PieceModel piece, PieceType type, PieceModel target, int delay, int number)
    {
        var dx = Math.Abs(target.Cell.X - piece.Cell.X);
        var dy = Math.Abs(target.Cell.Y - piece.Cell.Y);
        return type switch
        {
            PieceType.KickVertical or PieceType.KickHorizontal or PieceType.KickKick or PieceType.CharaSkill =>
                delay + Math.Max(dx, dy) - 1,
            PieceType.Fire => delay + number,
            PieceType.PunchKick => dx < dy ? delay + dy + 8 : delay + dx + 1,
            // Two combined sparks clear the whole board column by column, from left to right.
            PieceType.FireFire => 2 * target.Cell.X,
            _ => delay,
        };
    }
}
