using System.Numerics;

namespace Ostra.InGame;

/// <summary>
/// This file: what happens to pieces, and what they score. Despite their name, screen positions are world positions on the plane of the board.
/// This message: the piece's removal has been shown, and it now scores, does damage and charges gauges.
/// </summary>
public sealed record PieceDestroyedMessage(PieceModel Piece, Vector2 ScreenPosition);

public sealed record LargePieceDestroyedMessage(ILargePieceModel Piece, Vector2 ScreenPosition);

/// <summary>Published by every piece view right before the kill animation, despite the name. Pieces that this one has hit wait for it.</summary>
public sealed record PieceDeleteFinishedMessage(PieceModel Piece);

/// <summary>
/// Published by the view of a large piece right before its kill animation. <paramref name="Piece"/> is the piece that has deleted the large one.
/// </summary>
public sealed record LargePieceDeleteFinishedMessage(IPieceModel Piece);

/// <summary>A piece that leaves through a warp or a rail is out of sight.</summary>
public sealed record PieceEffectDeleteFinishedMessage(PieceModel Piece);

public sealed record RemoveLargePiecePartsMessage(IReadOnlyList<PieceModel> Pieces);

public sealed record TrapHitMessage(PieceType Type);

/// <summary>Makes the board check whether all targets of this type have been collected.</summary>
public sealed record PieceKindClearedMessage(PieceType Type);

public sealed record AddScoreMessage(long Score);

/// <summary>A piece has scored; its score is also the damage.</summary>
public sealed record PieceDamageMessage(PieceModel Piece, Vector2 ScreenPosition, long Score, int Chain);

public sealed record LargePieceDamageMessage(ILargePieceModel Piece, Vector2 ScreenPosition);

public sealed record GimmickDamageMessage(IGimmickModel Gimmick, Vector2 ScreenPosition);

public sealed record PieceStatusDamageMessage(IPieceStatusModel Status, Vector2 ScreenPosition);

public sealed record TargetCountDownMessage;
