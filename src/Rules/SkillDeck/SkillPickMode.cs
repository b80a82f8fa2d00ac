namespace Ostra;

/// <summary>Which skill slots of a new part can have the skills that are featured in a gacha.</summary>
public enum SkillPickMode { All = 0, OnlyFirstSlot = 1 }
