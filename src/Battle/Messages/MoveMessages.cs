namespace Ostra.InGame;

/// <summary>This file: the player's move and its consequences on the board. This message: the player has dragged a piece one cell.</summary>
public sealed record SwipePieceMessage(PieceModel Piece, SwipeDirection Direction);

/// <summary>Two cells change places; without a match (<paramref name="IsValid"/> false) the pieces come back.</summary>
public sealed record SwapPiecesMessage(PieceModel Piece, PieceModel? OtherPiece, BoardCell TargetCell, bool IsValid);

/// <summary>The player has made a valid move: effects and buffs are counted down at the next turn end.</summary>
public sealed record PlayerMovedMessage;

/// <summary>The pieces have come to rest: the board looks for matches.</summary>
public sealed record CheckMatchMessage;

public sealed record MatchesFoundMessage(IReadOnlyList<MatchRecord> Matches);

/// <summary>The removed pieces are gone from the screen: the rest may fall.</summary>
public sealed record FallPiecesMessage;

public sealed record RefreshGimmicksMessage;

/// <summary>The move is over and has decided the stage.</summary>
public sealed record ChainEndMessage;

/// <summary>
/// The board has settled and the stage goes on. Also published when the player hasn't moved: see <see cref="BoardModel.IsMoveInProgress"/>.
/// </summary>
public sealed record TurnEndMessage;

/// <summary>
/// <paramref name="Force"/> shuffles even when a move exists; <paramref name="AvoidMatches"/> leaves no ready match;
/// <paramref name="IsInitial"/> marks the shuffle before the first move.
/// </summary>
public sealed record ShuffleBoardMessage(bool Force, bool AvoidMatches, bool IsInitial);

/// <summary>
/// Starts the hint and enables the input, or stops the hint. It appears after
/// <paramref name="Delay"/> seconds and the time that the player has chosen for hints.
/// </summary>
public sealed record SuggestMoveMessage(bool Enabled, float Delay);

public sealed record InputEnabledMessage(bool IsEnabled);

/// <summary>Locks or unlocks the board in a raid: during timed events, and at the end.</summary>
public sealed record BoardLockMessage(bool IsLocked);

public sealed record BoardPieceStateMessage(PieceState State);

/// <summary>Adds moves, or takes them when negative.</summary>
public sealed record AddMovesMessage(int Count);

/// <summary>An enemy takes moves away.</summary>
public sealed record ReduceMovesMessage(int Count);

public sealed record SkipMoveBonusMessage;

public sealed record FullScreenTextShowingMessage(bool IsShowing);

public sealed record FullScreenTextFinishedMessage;
