namespace Ostra.InGame;

/// <summary>What belongs to a cell rather than to the piece on it.</summary>
public enum GimmickType { None, Pipe, Plate, Warp, Rail, FallPieceRemove, SteelFrame, Paint }
