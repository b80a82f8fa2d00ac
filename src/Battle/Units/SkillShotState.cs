namespace Ostra.InGame;

/// <summary>How far the shot of a skill has come on the screen.</summary>
public enum SkillShotState { Wait, Shot, FinishShot, Finish }
