namespace Ostra.InGame;

/// <summary>The models that a battle waits for before it takes input.</summary>
public enum InGameModelKind { InGame, Enemy, Skill, Score }
