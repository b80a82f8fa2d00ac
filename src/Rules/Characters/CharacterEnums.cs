namespace Ostra;

/// <summary>Stars of a courier.</summary>
public enum Rarity { None = 0, Star1 = 1, Star2 = 2, Star3 = 3, Star4 = 4, Star5 = 5 }

public enum SupportCardRarity { None = 0, Star1 = 1, Star2 = 2, Star3 = 3 }

/// <summary>What an awakening asks of a courier.</summary>
public enum AwakeningConditionType { Level = 0, LimitBreakCount = 1, SkillLevel = 2, Emblem = 3, Max = 4 }

/// <summary>How the costume slot of a courier stands.</summary>
public enum SlotState { None = 0, Lock = 1, UnLock = 2, Equip = 3 }

/// <summary>Whether a costume or voice is the default one or came with the awakening.</summary>
public enum CustomizeKind { Default = 0, Rarity4Awakening = 1 }
