namespace Ostra.OutGame.Tutorial;

/// <summary>Where an arrow points.</summary>
public enum ArrowDirection { Up = 0, Down = 1, Left = 2, Right = 3 }
