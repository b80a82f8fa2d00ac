namespace Ostra.InGame;

/// <summary>How strongly the whole stage shakes.</summary>
public enum StageShakeSize { None, Small, Middle, Large, Double, Custom }

/// <summary>How strongly the device vibrates.</summary>
public enum ShakeSize { None, Small, Middle, Large, Custom }

public enum EnemyAreaShakeSize { None, Small, Middle, Large, Custom }

public enum CharacterShakeSize { None, Small, Middle, Large }
