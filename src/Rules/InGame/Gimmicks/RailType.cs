namespace Ostra.InGame;

/// <summary>Where a rail carries the piece on it at the end of a turn.</summary>
public enum RailType { None, Left, Right, Up, Down }
