/*
 * Names the events that GameApi.SendActionLog reports: it turns CharaLevelUp into chara_level_up,
 * so renaming a member changes what the backend receives.
 */
namespace Ostra;

/// <summary>The kinds of entries in the backend's log. They are sent by name.</summary>
public enum ActionLogType
{
    AcquireItem = 3, SpendItem = 4, ClearMission = 5, ReceiveMissionReward = 6, CharaLevelUp = 8, CharaSkillUp = 9, SupportCardLevelUp = 10,
    ErrorLog = 14, PuzzleLog = 22, GachaLotteryCampaign = 23, CharaLimitBreak = 36, SupportCardLimitBreak = 37, PartsLevelUp = 42,
    PartsBreak = 43, CharaAwakening = 46, MiniGamePlay = 52, MiniGameClear = 53, MiniGameReset = 54, MiniGameAdPlay = 55,
    MiniGameInterruption = 56,

    /// <summary>
    /// Members without a number count on from here: StageClear is 102, AcquireEventPoint 103.
    /// Inserting one shifts the numbers of those that follow, but not the names that are sent.
    /// </summary>
    UseStamina = 101, StageClear, AcquireEventPoint, SpendEventPoint, AcquireRaidEventPoint, SpendRaidEventPoint, AcquireIdleEventPoint,
    IdleEventConditionFlag,
    InvalidEventScore, DeckConstructionError, TeamRankUp, AcquireGasoline, SpendGasoline, AcquireChallengeTicket, SpendChallengeTicket,
    AddBankSaving, BankPurchasable, ExternalPaymentNotRegisterMaster, Scratch, GetLottery, GetWinningLotteryPrize, HideoutCommitError,
    MiniGameMergeCount, MiniGameBestScoreUpdate, ReceiveMiniGameMissionReward, InGameInterruptionState,
    ChangeCharacterState, EncounterSubCharacter, StartBoostTime, WatchMovieRewardBoostTime,
}
