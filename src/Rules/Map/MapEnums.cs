namespace Ostra;

public enum StageState { Lock = 0, UnLock = 1, Clear = 2 }

/// <summary>What stands on a spot of the map.</summary>
public enum NodeKind { Normal = 1, Boss = 2, Secret = 3, NextMap = 4, NPC = 5 }

/// <summary>What a spot plays when the player comes back from its stage.</summary>
public enum NodeEffect { None = 0, FirstClear = 1, RankUp = 2 }

public enum BannerPlace { None = 0, Home = 1 }

public enum BannerDestination { None = 0, GachaTopScene = 1, ShopScene = 2, MissionPopup = 3, EventScene = 4, Url = 5, AnnounceDetail = 6 }
