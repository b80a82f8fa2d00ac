namespace Ostra.InGame;

/// <summary>
/// Messages between the models and views of a battle. Their handlers run before the publisher continues, except for asynchronous
/// ones: messages that have these are marked as <see cref="IAsyncAction"/>. This file: a stage from its start to its end.
/// </summary>
public sealed record InGameInitializeMessage(StageSetup Setup, int Seed, bool ShuffleOnStart);

/// <summary>A model has set itself up. When all four have, the board takes input.</summary>
public sealed record ModelReadyMessage(InGameModelKind Kind);

public sealed record BoardStartMessage(
    StageSetup Setup, StageEndCondition EndCondition, int Seed, bool ShuffleOnStart, bool IsBoardLocked, IStageData? StageRecord = null);

/// <summary>Everything is set up and the scene is visible: the battle is announced.</summary>
public sealed record InGameSceneReadyMessage;

/// <summary>Published before the clear is recorded: the player's records still show the state before it.</summary>
public sealed record StageClearedMessage;

/// <summary>Records the clear and grants its rewards; ends with <see cref="FinalScoreMessage"/>.</summary>
public sealed record StageClearSequenceMessage : IAsyncAction;

public sealed record FinalScoreMessage(long Score, ScoreRank Rank);

public sealed record OutOfMovesMessage;

public sealed record GameOverMessage(GameEndReason Reason);

/// <summary>The player has closed the result: back to where the stage was chosen.</summary>
public sealed record ResultClosedMessage;

/// <summary>How far the running move is, for the record that survives a crash.</summary>
public sealed record PuzzleLogStateMessage(InGameInterruptionState State);

public sealed record GameSpeedMessage(float Speed = 1);
