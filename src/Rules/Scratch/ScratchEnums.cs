namespace Ostra;

public enum ScratchState { None = 0, Open = 1, ReceiveTerm = 2, Maintenance = 3 }

public enum PrizeGrade { None = 0, A = 1, B = 2, C = 3, D = 4, E = 5, F = 6, G = 7, H = 8 }

/// <summary>How valuable a gift is that the player receives for likes from other players.</summary>
public enum RewardGrade { Special = 0, First = 1, Second = 2, Third = 3, Normal = 4 }
