namespace SharedOutGame.Lottery;

// The values are those in master data, where 0 is invalid.

/// <summary>Which part of a ticket must match the drawn numbers.</summary>
public enum WinningConditionLogicType { SetAndNumberFullMatch = 1, NumberFullMatch, SetFullMatch, NumberPartialMatch, SetPartialMatch }

public enum LotteryPartialMatchTargetType { Number = 1, Set }

public enum LotteryPartialMatchDirectionType { First = 1, Last }

public enum WinningGrade { First = 1, Second, Third, Fourth, Fifth, Sixth }
