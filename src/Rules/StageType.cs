namespace Ostra;

/// <summary>Where a puzzle stage belongs. Stored as numbers.</summary>
public enum StageType { None = 0, Normal = 1, Training = 2, Marathon = 3, Raid = 4, Special = 5, Idle = 6 }
