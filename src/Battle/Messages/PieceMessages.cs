using System.Numerics;

namespace Ostra.InGame;

/// <summary>
/// What happens to pieces, and what they score. Positions are world positions on the plane of the board.
/// Here the kill animation has reached the piece: it scores, damages and charges.
/// </summary>
public sealed record PieceDestroyedMessage(PieceModel Piece, Vector2 ScreenPosition);

public sealed record LargePieceDestroyedMessage(ILargePieceModel Piece, Vector2 ScreenPosition);

/// <summary>
/// The piece's turn to go has come and its kill animation is about to start. Pieces that it hits wait for this, so every
/// piece view sends it.
/// </summary>
public sealed record PieceDeleteFinishedMessage(PieceModel Piece);

/// <summary>As <see cref="PieceDeleteFinishedMessage"/>, for the piece that a large piece was deleted by.</summary>
public sealed record LargePieceDeleteFinishedMessage(IPieceModel Piece);

/// <summary>A piece that leaves through a warp or a rail is out of sight.</summary>
public sealed record PieceEffectDeleteFinishedMessage(PieceModel Piece);

public sealed record RemoveLargePiecePartsMessage(IReadOnlyList<PieceModel> Pieces);

public sealed record TrapHitMessage(PieceType Type);

/// <summary>The last piece of a type has left the board.</summary>
public sealed record PieceKindClearedMessage(PieceType Type);

public sealed record AddScoreMessage(long Score);

/// <summary>A piece has scored; its score is also the damage.</summary>
public sealed record PieceDamageMessage(PieceModel Piece, Vector2 ScreenPosition, long Score, int Chain);

public sealed record LargePieceDamageMessage(ILargePieceModel Piece, Vector2 ScreenPosition);

public sealed record GimmickDamageMessage(IGimmickModel Gimmick, Vector2 ScreenPosition);

public sealed record PieceStatusDamageMessage(IPieceStatusModel Status, Vector2 ScreenPosition);

public sealed record TargetCountDownMessage;
