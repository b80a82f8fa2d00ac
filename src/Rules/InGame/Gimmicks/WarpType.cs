namespace Ostra.InGame;

public enum WarpType { None, In, Out }
