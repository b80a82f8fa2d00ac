namespace Ostra;

/// <summary>Whose mission was completed. Sent by name.</summary>
public enum MissionType { Daily = 0, Main = 1, Limited = 2, MiniGameDaily = 3, MiniGameMain = 4 }
