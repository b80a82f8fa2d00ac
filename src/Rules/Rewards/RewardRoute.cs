/*
 * Names the ways a reward reaches the player and forms the first half of a RewardRouteKey.
 * RouteText writes the member's name, then a dot and the place, so StageClear with ids 3 and 12
 * becomes "StageClear.3.12", and Parse looks the name up again.
 */
namespace Ostra;

/// <summary>How a reward was obtained. Stored and sent by name, but in the item history as a number.</summary>
public enum RewardRoute
{
    /// <summary>
    /// Name and number are both bound by stored data: after a renaming, the old name in stored
    /// gifts matches no member, and after a renumbering, old history entries mean something else. A
    /// new member needs a number that isn't taken.
    /// </summary>
    Debug = 0, StageClear = 1, HideoutCharacterPresent = 2, GiftBoxAdReward = 3, MissionDailyReward = 4, MissionMainReward = 5,
    MissionLimitedReward = 6, LoginBonus = 7, PurchaseShopCoin = 8, BuyShopItem = 9, BuyShopPack = 10, HideoutSocialGift = 11,
    Gacha = 12, BoxGacha = 13, Compensation = 14, PersonalCompensation = 15, InGameCompensation = 16, GachaStamp = 17,
    EventPassReward = 18, DeckRankReward = 19, MarathonEventHighScoreRankReward = 20, MarathonEventTotalScoreRankReward = 21,
    RaidEventHighScoreRankReward = 22, RaidEventTotalScoreRankReward = 23, RaidFailResult = 24, RaidAdReward = 25,
    OfferWallReward = 26, BuyExchangeItem = 27, GoldPassReward = 28, GoldPassLoginBonus = 29, IdleIngame = 30, IdlePoolPoint = 31,
    IdlePoolPointAdReward = 32, IdleSubCharacterPresent = 33, IdleStageSkipPoint = 34, LotteryAdReward = 35,
    LotteryGoldPassDailyReward = 36, WinningLotteryReward = 37, BreakParts = 38, PartsGacha = 39, ResultAdReward = 40,
    SkillDeckTutorial = 41, SkipStage = 42, MapLapClearReward = 43, Trade = 44, UserLevelPassReward = 45,
    CollectingVipPassReward = 46, CollectingAdReward = 47, DoScratch = 48, RestoreScratch = 49, MiniGameMissionDailyReward = 50,
    MiniGameMissionMainReward = 51, CharaTrainingPassReward = 52, AppPayReward = 53, MarathonEventSplitTotalScoreRankReward = 54,
    StageClearPassReward = 55, ScratchAdReward = 56, VoicePackReward = 57, FesGachaReward = 58,
    RaidEventSplitTotalScoreRankReward = 59,
}
