namespace Ostra.InGame;

// Names of the board that the messages carry, until the board's own files stand: delete this file then.
public abstract class PieceModel;
public interface ILargePieceModel;
public abstract class MatchRecord;
public abstract class StageTargetModel;
public enum SwipeDirection { Up, Down, Right, Left }
public enum GameEndReason { MoveCount, CantMove, Escape, Timeover }
