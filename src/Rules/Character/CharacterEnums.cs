namespace Ostra;

/// <summary>Stars of a courier.</summary>
public enum Rarity { None = 0, Star1 = 1, Star2 = 2, Star3 = 3, Star4 = 4, Star5 = 5 }

public enum SupportCardRarity { None = 0, Star1 = 1, Star2 = 2, Star3 = 3 }

/// <summary>What an awakening asks of a courier.</summary>
public enum AwakeningConditionType { Level = 0, LimitBreakCount = 1, SkillLevel = 2, Emblem = 3, Max = 4 }

/// <summary>Where the player can get the emblem that an awakening requires.</summary>
public enum AwakeningTransitionType { None = 0, Mission = 1, Marathon = 2, Raid = 3, Trade = 4 }

/// <summary>The state of a courier's costume slot.</summary>
public enum SlotState { None = 0, Lock = 1, UnLock = 2, Equip = 3 }

/// <summary>Which look of a courier the player has chosen. An extra outfit counts as Default.</summary>
public enum SettingCostumeType { Default = 0, Rarity4Awakening = 1 }

public enum SettingVoiceType { Default = 0, Rarity4Awakening = 1 }

/// <summary>How far a courier has been awakened.</summary>
public enum AwakeningStatus { None = 0, Rarity4Awakening = 1 }
