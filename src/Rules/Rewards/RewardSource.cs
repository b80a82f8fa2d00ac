/*
 * Lists the occasions for which the backend grants a reward. Stages are split more finely than in
 * RewardRoute: drops, first clear and score rank are separate members, and again for marathon,
 * raid, special and idle event stages. The two enums share many names but not their numbers, so a
 * cast from one to the other gives a wrong member.
 */
namespace Ostra;

/// <summary>
/// The occasion of a reward that the backend grants. Stored as a number. The names
/// are part of request ids. Not to be confused with <see cref="RewardRoute"/>.
/// </summary>
public enum RewardSource
{
    /// <summary>
    /// GiftBoxAdReward is 7 here but 3 in RewardRoute, where 7 is LoginBonus. Members must keep
    /// their numbers because these are stored, and their names because a new name changes the
    /// request ids.
    /// </summary>
    Debug = 0, DebugNeedRequestCount = 1, StageClearDrops = 2, StageClearTermDrops = 3, StageClearFirstReward = 4,
    StageClearScoreRankReward = 5, HideoutCharacterPresent = 6, GiftBoxAdReward = 7, MissionDailyReward = 8, MissionMainReward = 9,
    MissionLimitedReward = 10, LoginBonus = 11, HideoutSocialGift = 12, Compensation = 13, PersonalCompensation = 14, GachaStamp = 15,
    EventPassReward = 16, ShopPackAdReward = 17, TeamRankReward = 18, MarathonEventStageClearDrops = 19,
    MarathonEventStageClearFirstReward = 20, MarathonEventStageClearScoreRankReward = 21, MarathonEventHighScoreRankReward = 22,
    MarathonEventTotalScoreRankReward = 23, RaidEventStageClearDrops = 24, RaidEventStageClearFirstReward = 25,
    RaidEventStageClearScoreRankReward = 26, RaidEventHighScoreRankReward = 27, RaidEventTotalScoreRankReward = 28,
    BoxGachaReward = 29, SpecialStageClearDrops = 30, SpecialStageClearFirstReward = 31, SpecialStageClearScoreRankReward = 32,
    OfferWallReward = 33, ExchangeReward = 34, GoldPassReward = 35, GoldPassLoginBonus = 36, GoldPassLoginBonusAfterTerm = 37,
    IdleSubCharacterPresent = 38, IdleEventStageClearDrops = 39, IdleEventStageClearFirstReward = 40,
    IdleEventStageClearScoreRankReward = 41, LotteryWinningPrize = 42, UserLevelPassReward = 43, CollectingVipPassReward = 44,
    Scratch = 45, MiniGameMissionDailyReward = 46, MiniGameMissionMainReward = 47, CharaTrainingPassReward = 48, ShopItemReward = 49,
    StageClearPassReward = 50,
}
