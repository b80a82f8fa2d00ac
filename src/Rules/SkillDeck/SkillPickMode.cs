namespace Ostra;

/// <summary>Which slots of a new part take the skills that a gacha brings to the front.</summary>
public enum SkillPickMode { All = 0, OnlyFirstSlot = 1 }
