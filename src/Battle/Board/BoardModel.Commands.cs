/*
 * Handles bus messages that swap, mark or remove single pieces. Swaps go through Replace, which
 * looks the old piece up by id and puts a new one in its cell. Forced removals end in ForceRemove,
 * which triggers the pieces and publishes a CheckMatchMessage to start the pass. Pieces that leave
 * through a warp or rail, and parts of large pieces, skip that pass and are taken out of Pieces
 * directly. An id that is no longer on the board is passed over silently.
 */
using Shared.Extension;

namespace Ostra.InGame;

/// <summary>This part: messages that change single pieces.</summary>
public sealed partial class BoardModel
{
    static readonly PieceType[] RandomSpecialTypes = [PieceType.Punch, PieceType.KickHorizontal, PieceType.KickVertical];

    void RegisterCommands()
    {
        var bus = EventBus.Instance;
        bus.Register<RemovePiecesMessage>(RemovePieces);

        bus.Register<ChangeToRandomSpecialPieceMessage>(m =>
            Replace(m.PieceId, old => new(old.Color, RandomSpecialTypes.GetAtRandom(), old.Cell), m.IsHighlighted));
        bus.Register<PutTrapDrumMessage>(m => Replace(m.PieceId, old => new DrumPieceModel(old.Cell, m.Strength, m.Color, playSpawn: true),
            m.IsHighlighted));
        bus.Register<PutTrapConeMessage>(m => Replace(m.PieceId, old => new ConePieceModel(old.Cell, 1), m.IsHighlighted));
        bus.Register<PutTrapWoodenBoxMessage>(m => Replace(m.PieceId,
            old => new WoodenBoxPieceModel(old.Cell, m.Strength, m.Color, playSpawn: true), m.IsHighlighted));
        bus.Register<PutTrapSmokeMessage>(m => Replace(m.PieceId, old => new SmokePieceModel(old.Cell, m.Strength, playSpawn: true),
            notifies: true));
        bus.Register<PutSkillPieceMessage>(m =>
            Replace(m.PieceId, old => new SkillPieceModel(m.CharacterId, m.SkillIds, PieceColor.None, old.Cell), m.IsHighlighted, notifies: true));

        // Unlike the traps above, a chain doesn't replace the piece: the same object stays in
        // Pieces, with one more status.
        bus.Register<PutChainMessage>(m =>
        {
            if (PieceOfId(m.PieceId) is { } piece) piece.AddStatus(new ChainStatusModel(m.Strength, playSpawn: true));
        });
        bus.Register<PieceEffectDeleteFinishedMessage>(m => FinishLeaving(m.Piece));
        bus.Register<RemoveLargePiecePartsMessage>(m => RemoveParts(m.Pieces));

        // Supported, although nothing publishes these messages.
        bus.Register<RemoveRandomPiecesMessage>(m => ForceRemove(PickPieces(m.Count, m.Colors, [.. m.Types], withoutStatuses: false)));
        bus.Register<RemovePieceMessage>(m =>
        {
            if (PieceAt(new(m.X, m.Y)) is { } piece) ForceRemove([piece]);
        });
        bus.Register<ChangeToFirePieceMessage>(m => Replace(m.PieceId, old => new(old.Color, PieceType.Fire, old.Cell),
            m.IsHighlighted));
        bus.Register<PutFallPieceMessage>(m => Replace(m.PieceId, old => new FallPieceModel(Setup.Gimmicks, old.Cell, default),
            m.IsHighlighted));
        bus.Register<AddGimmickMessage>(m => Gimmicks.Add(m.Gimmick));
    }

    /// <summary>
    /// The old piece leaves Pieces before the new one is added, so the list never holds both in one
    /// cell. The result of TryDelete is ignored: the old piece goes either way. It is still passed
    /// to create, which reads its cell and, for some types, its colour.
    /// </summary>
    void Replace(int pieceId, Func<PieceModel, PieceModel> create, bool isHighlighted = false, bool notifies = false)
    {
        if (PieceOfId(pieceId) is not { } old) return;
        if (notifies) old.NotifyReplaced();
        old.TryDelete(true);
        Pieces.Remove(old);
        var piece = create(old);
        piece.SetFocus(isHighlighted);
        Pieces.Add(piece);
    }

    void RemovePieces(RemovePiecesMessage message)
    {
        var pieces = new List<PieceModel>();
        foreach (var id in message.PieceIds)
        {
            if (PieceOfId(id) is not { } piece) continue;
            pieces.Add(piece);
            _skillPieceTouched.OnNext(piece.Cell);
        }
        // Runs even if none of the ids was found, so the check that follows is still published and
        // the board doesn't stall.
        ForceRemove(pieces);
    }

    /// <summary>
    /// Removes the pieces in a pass that starts at once, in which special ones fire.
    /// Obstacles are left out: they have nothing to fire, and only hits wear them down.
    /// </summary>
    void ForceRemove(IReadOnlyList<PieceModel> pieces)
    {
        // Set before the triggers and the message, so that whatever they set off already sees this
        // phase.
        Phase = BoardPhase.ForceDeletePiece;
        foreach (var piece in pieces)
            if (!InGameConst.TrapPieceTypes.Contains(piece.Type)) piece.Trigger(withEffect: true);
        Publish(new CheckMatchMessage());
    }

    /// <summary>Removes a piece that has disappeared into a warp or over the end of a rail. A copy enters at the other end.</summary>
    void FinishLeaving(PieceModel piece)
    {
        // Only a piece still marked as leaving is removed, so a late message can't take out one in
        // another state. BoardGrid.Fill already skips such pieces, so their cell counts as empty
        // there before this runs.
        if (piece.State != PieceState.EffectDelete) return;
        if (piece.Type == PieceType.CharaSkill) piece.Trigger(withEffect: false);
        piece.Vanish();
        Pieces.Remove(piece);
    }

    void RemoveParts(IReadOnlyList<PieceModel> parts)
    {
        foreach (var part in parts)
        {
            Pieces.Remove(part);
            // The paint is looked up now and kept for the delayed call, which therefore reaches
            // this gimmick even if the list changes within the half second.
            if (PaintAt(part.Cell) is not { } paint) continue;
            Later.Call(0.5f, () =>
            {
                paint.TryDelete(part, false);
                paint.OnPieceDeleted(part);
            });
        }
    }

    PieceModel? PieceOfId(int id)
    {
        foreach (var piece in Pieces)
            if (piece.Id == id) return piece;
        return null;
    }

    /// <summary>
    /// Null if the cell has no paint; with several, the first in the list counts.
    /// </summary>
    IGimmickModel? PaintAt(BoardCell cell) =>
        Gimmicks.FirstOrDefault(gimmick => gimmick is PaintGimmickModel && gimmick.X == cell.X && gimmick.Y == cell.Y);
}
