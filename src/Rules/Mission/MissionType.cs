namespace Ostra;

/// <summary>The kind of a completed mission. The names are part of the action log.</summary>
public enum MissionType { Daily = 0, Main = 1, Limited = 2, MiniGameDaily = 3, MiniGameMain = 4 }
