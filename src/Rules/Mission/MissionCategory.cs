namespace Ostra;

/// <summary>The lists of missions. The names are part of stored texts.</summary>
public enum MissionCategory { Daily = 0, Main = 1, Limited = 2 }

public enum MissionRewardType { Challenge = 0, Video = 1 }

public enum LimitedMissionKind { None = 0, Beginner = 1, Limited = 2 }
