namespace Ostra.InGame;

public enum StageBattleKind { Normal, Boss }
