namespace Ostra;

public enum GachaType { None = 0, Normal = 1, TicketOnly = 2, LimitedOnly = 3, StepUp = 4, TicketOnlyVisible = 5, Fes = 6 }

/// <summary>How a draw ended.</summary>
public enum GachaDrawResult
{
    Fail = 0, Success = 1, OutOfTerm = 2, LotFail = 3, InvailedSpendCoinType = 4, FailCoinCost = 5, FailTicketCost = 6,
    UseCostFail = 7, InvalidReward = 8,
}

public enum RankUpEffect { Default = 0, Rarity2 = 1, Rarity3 = 2 }

/// <summary>Whether a draw can be made now, and if not, why.</summary>
public enum GachaPlayState
{
    None = 0, CanPlay = 1, LackAllCoin = 2, LackCoin = 3, LackGachaTicket = 4, OverTerm = 5, OverDailyPlayCountLimit = 6,
    OverTotalPlayCountLimit = 7, NotHasFreeGachaVipPass = 8,
}

/// <summary>What follows a full phase of a stamp card: the next phase, the same one again, or the first one.</summary>
public enum StampPhaseMode { Single = 0, LoopCount = 1, LoopPhase = 2 }

/// <summary>How the draws of a gacha are limited. Master data contains the names of the members.</summary>
public enum GachaLimitPlayType { None = 0, DailyCount = 1, TotalCount = 2, Vip = 3 }
