/*
 * Builds a RewardKey for each occasion from the ids that tell it apart from others. A method
 * supplies only the last part of the text, the detail; RewardKey puts the source, the item type
 * and any option id before it. Enum names are therefore part of the texts, and renaming a member
 * of RewardSource, ItemType or MissionCategory changes keys just as editing a string here does.
 * The amount of the item is not part of the text. ForStage is the common entrance for stage
 * rewards, and the small helpers at the end hold the fragments that several methods share.
 */
using System.Globalization;
using static Ostra.RewardSource;

namespace Ostra;

/// <summary>
/// Creates the keys of all occasions. Their texts must never change, not even those
/// that lack an underscore: the backend recognises repeated requests by them.
/// </summary>
public static class RewardKeyFactory
{
    // Stages

    public static RewardKey ForStageClearDrops(int stageId, int stageRewardId, int stageRewardDetailId, ItemAmount item) =>
        new(Drops(stageId, stageRewardId, stageRewardDetailId), StageClearDrops, item);

    /// <summary>
    /// Has the same detail as ForStageClearDrops. Only the source, at the start of the text, keeps
    /// the two apart.
    /// </summary>
    public static RewardKey ForStageClearTermDrops(int stageId, int stageRewardId, int stageRewardDetailId, ItemAmount item) =>
        new(Drops(stageId, stageRewardId, stageRewardDetailId), StageClearTermDrops, item);

    /// <summary>
    /// No reward id goes into the text: stage, kind and item alone identify the reward. The first
    /// argument is blank because the stage belongs to no event.
    /// </summary>
    public static RewardKey ForStageClearReward(int stageId, StageRewardKind kind, ItemAmount item) =>
        FirstOrRank("", stageId, kind, StageClearFirstReward, StageClearScoreRankReward, item);

    public static RewardKey ForSpecialStageClearDrops(int stageId, int stageRewardId, int stageRewardDetailId, ItemAmount item) =>
        new(Drops(stageId, stageRewardId, stageRewardDetailId), SpecialStageClearDrops, item);

    /// <summary>
    /// The detail has the same form as for ordinary stages, but the source differs, so equal stage
    /// ids cannot clash.
    /// </summary>
    public static RewardKey ForSpecialStageClearReward(int stageId, StageRewardKind kind, ItemAmount item) =>
        FirstOrRank("", stageId, kind, SpecialStageClearFirstReward, SpecialStageClearScoreRankReward, item);

    /// <summary>
    /// The event comes before the stage: event 4, level 2, stage 12 begins with
    /// "_marathon_eventId=4_level=2_stageId=12". The same stage therefore grants its drops
    /// separately for each event and level.
    /// </summary>
    public static RewardKey ForMarathonEventStageClearDrops(int eventId, int level, int stageId, int stageRewardId,
        int stageRewardDetailId, ItemAmount item) =>
        new(Event("marathon", eventId, level) + Drops(stageId, stageRewardId, stageRewardDetailId), MarathonEventStageClearDrops, item);

    /// <summary>
    /// Event and level are included, so a first clear counts once for each level of each event.
    /// </summary>
    public static RewardKey ForMarathonEventStageClearReward(int eventId, int level, int stageId, StageRewardKind kind, ItemAmount item) =>
        FirstOrRank(Event("marathon", eventId, level), stageId, kind, MarathonEventStageClearFirstReward, MarathonEventStageClearScoreRankReward, item);

    public static RewardKey ForRaidEventStageClearDrops(int eventId, int level, int stageId, int stageRewardId, int stageRewardDetailId,
        ItemAmount item) =>
        new(Event("raid", eventId, level) + Drops(stageId, stageRewardId, stageRewardDetailId), RaidEventStageClearDrops, item);

    /// <summary>
    /// Follows the marathon pattern with "raid" as the kind. Both the kind and the source separate
    /// it from a marathon with the same event id.
    /// </summary>
    public static RewardKey ForRaidEventStageClearReward(int eventId, int level, int stageId, StageRewardKind kind, ItemAmount item) =>
        FirstOrRank(Event("raid", eventId, level), stageId, kind, RaidEventStageClearFirstReward, RaidEventStageClearScoreRankReward, item);

    public static RewardKey ForIdleEventStageClearDrops(int eventId, int level, int stageId, int stageRewardId, int stageRewardDetailId,
        ItemAmount item) =>
        new(Event("idle", eventId, level) + Drops(stageId, stageRewardId, stageRewardDetailId), IdleEventStageClearDrops, item);

    /// <summary>
    /// Passes the idle pair of sources; FirstOrRank picks one of them by the kind.
    /// </summary>
    public static RewardKey ForIdleEventStageClearReward(int eventId, int level, int stageId, StageRewardKind kind, ItemAmount item) =>
        FirstOrRank(Event("idle", eventId, level), stageId, kind, IdleEventStageClearFirstReward, IdleEventStageClearScoreRankReward, item);

    /// <summary>For any reward of any stage.</summary>
    /// <param name="eventId">0 outside of events, like the level.</param>
    public static RewardKey ForStage(StageType type, int eventId, int level, int stageId, StageRewardDto reward)
    {
        // These four are read once so that the arms below stay short. StageRewardId and
        // StageRewardDetailId are used only for drops.
        var kind = reward.RewardType;
        var item = reward.ItemDto;
        var set = reward.StageRewardId;
        var line = reward.StageRewardDetailId;
        // Arms are tried from top to bottom: each special type handles Common first and then sends
        // all its other kinds to the method for first and rank rewards. Only the ordinary stages
        // at the end give Term a source of its own. A raid with kind Rank, for example, gets
        // RaidEventStageClearScoreRankReward. Special and ordinary stages ignore the event id and
        // level.
        return (type, kind) switch
        {
            (StageType.Marathon, StageRewardKind.Common) => ForMarathonEventStageClearDrops(eventId, level, stageId, set, line, item),
            (StageType.Marathon, _) => ForMarathonEventStageClearReward(eventId, level, stageId, kind, item),
            (StageType.Raid, StageRewardKind.Common) => ForRaidEventStageClearDrops(eventId, level, stageId, set, line, item),
            (StageType.Raid, _) => ForRaidEventStageClearReward(eventId, level, stageId, kind, item),
            (StageType.Idle, StageRewardKind.Common) => ForIdleEventStageClearDrops(eventId, level, stageId, set, line, item),
            (StageType.Idle, _) => ForIdleEventStageClearReward(eventId, level, stageId, kind, item),
            (StageType.Special, StageRewardKind.Common) => ForSpecialStageClearDrops(stageId, set, line, item),
            (StageType.Special, _) => ForSpecialStageClearReward(stageId, kind, item),
            (_, StageRewardKind.Common) => ForStageClearDrops(stageId, set, line, item),
            (_, StageRewardKind.Term) => ForStageClearTermDrops(stageId, set, line, item),
            _ => ForStageClearReward(stageId, kind, item),
        };
    }

    // Events

    public static RewardKey ForMarathonEventHighScoreRankReward(int rewardId, ItemAmount item) =>
        new($"_rewardId={rewardId}", MarathonEventHighScoreRankReward, item);
    /// <summary>
    /// Reward 5 gives "_rewardId=5" here and for the high score, so the sources must stay
    /// different, as for the raid pair below.
    /// </summary>
    public static RewardKey ForMarathonEventTotalScoreRankReward(int rewardId, ItemAmount item) =>
        new($"_rewardId={rewardId}", MarathonEventTotalScoreRankReward, item);
    public static RewardKey ForRaidEventHighScoreRankReward(int rewardId, ItemAmount item) =>
        new($"_rewardId={rewardId}", RaidEventHighScoreRankReward, item);
    public static RewardKey ForRaidEventTotalScoreRankReward(int rewardId, ItemAmount item) =>
        new($"_rewardId={rewardId}", RaidEventTotalScoreRankReward, item);
    /// <summary>
    /// Shares the form of its detail with the presents and gifts of the hideout; the source
    /// separates them.
    /// </summary>
    public static RewardKey ForIdleSubCharacterPresent(int itemPoolSetId, int targetId, ItemAmount item) =>
        new(Pool(itemPoolSetId, targetId), IdleSubCharacterPresent, item);

    /// <summary>
    /// The lap lets the same slot be granted again after the box is refilled, while a repeated
    /// request within one lap keeps its text. "count" has no equals sign and must stay so.
    /// </summary>
    public static RewardKey ForBoxGachaReward(int boxGachaId, BoxGachaSlotDto slot, int lap, ItemAmount item) =>
        new($"_boxGachaId={boxGachaId}_lap={lap}_boxPatternPrimaryIndex={slot.Content.Id}_count{slot.Index}", BoxGachaReward, item);

    // Missions and passes

    public static RewardKey ForMissionReward(MissionCategory category, int missionDetailId, ItemAmount item) =>
        new($"_Mission{category}_missionDetailId={missionDetailId}", category switch
        {
            MissionCategory.Limited => MissionLimitedReward,
            MissionCategory.Main => MissionMainReward,
            _ => MissionDailyReward,
        }, item);

    /// <summary>
    /// Several categories can share a source through the last arm, but the category's name is also
    /// in the detail and keeps them apart. "MiniGameMission" separates them from ordinary missions
    /// with the same detail id.
    /// </summary>
    public static RewardKey ForMiniGameMissionReward(MissionCategory category, int missionDetailId, ItemAmount item) =>
        new($"_MiniGameMission{category}_missionDetailId={missionDetailId}", category switch
        {
            MissionCategory.Daily => MiniGameMissionDailyReward,
            MissionCategory.Main => MiniGameMissionMainReward,
            _ => MissionDailyReward,
        }, item);

    /// <summary>
    /// Contains no count, so each reward of the pass has one text per item.
    /// </summary>
    public static RewardKey ForEventPassReward(int eventPassRewardId, ItemAmount item) =>
        new($"_eventPassRewardId={eventPassRewardId}", EventPassReward, item);
    /// <summary>
    /// ForGamePassReward also calls this method, so a change to the text affects both entrances.
    /// </summary>
    public static RewardKey ForUserLevelPassReward(int userLevelPassRewardId, ItemAmount item) =>
        new($"_userLevelPassRewardId={userLevelPassRewardId}", UserLevelPassReward, item);
    public static RewardKey ForStageClearPassReward(int stageClearPassRewardId, ItemAmount item) =>
        new($"_stageClearPassRewardId={stageClearPassRewardId}", StageClearPassReward, item);

    /// <summary>For any type of pass. Gives the same text as the method for that type, because otherwise a reward could be granted twice.</summary>
    public static RewardKey ForGamePassReward(RewardSource source, int passDetailId, int passRewardId, ItemAmount item) => source switch
    {
        CharaTrainingPassReward => new($"_charaTrainingPassDetailId={passDetailId}_charaTrainingPassRewardId={passRewardId}", source, item),
        UserLevelPassReward => ForUserLevelPassReward(passRewardId, item),
        StageClearPassReward => ForStageClearPassReward(passRewardId, item),
        _ => new($"{passRewardId}", source, item),
    };

    /// <summary>
    /// The purchase count gives each new purchase of the pass a fresh set of keys.
    /// </summary>
    public static RewardKey ForGoldPassReward(int goldPassRewardId, int purchaseCount, ItemAmount item) =>
        new($"_goldPassRewardId={goldPassRewardId}_purchaseCount={purchaseCount}", GoldPassReward, item);

    /// <summary>
    /// The login count separates the days within one purchase: pass 1, second purchase, day 3 gives
    /// "_goldPassId=1_purchaseCount=2_loginCount=3".
    /// </summary>
    public static RewardKey ForGoldPassLoginBonus(int goldPassId, int purchaseCount, int loginCount, ItemAmount item) =>
        new($"_goldPassId={goldPassId}_purchaseCount={purchaseCount}_loginCount={loginCount}", GoldPassLoginBonus, item);

    /// <summary>
    /// Without a login count, there is one key per item for each purchase.
    /// </summary>
    public static RewardKey ForGoldPassLoginBonusAfterTerm(int goldPassId, int purchaseCount, ItemAmount item) =>
        new($"_goldPassId={goldPassId}_purchaseCount={purchaseCount}", GoldPassLoginBonusAfterTerm, item);

    /// <summary>
    /// The detail has no leading underscore, so a single one separates it from the item, where most
    /// other keys have two. The VIP status is part of the key, so each status has its own rewards.
    /// </summary>
    public static RewardKey ForCollectingVipPassReward(int collectingId, int vipStatus, ItemAmount item) =>
        new($"collectingId={collectingId}_vipStatus={vipStatus}", CollectingVipPassReward, item);

    // Draws

    public static RewardKey ForGachaStamp(int gachaId, int gachaStampId, int stampCount, ItemAmount item) =>
        new($"_gachaId={gachaId}_gachaStampId={gachaStampId}_stampCount={stampCount}", GachaStamp, item);

    /// <summary>
    /// Also lacks the leading underscore, and "grade" has no equals sign. Set and number identify
    /// the ticket, so two winning tickets of the same grade get different keys.
    /// </summary>
    public static RewardKey ForLotteryWinningPrize(int grade, int lotteryEventId, int lotterySet, int lotteryNumber, ItemAmount item) =>
        new($"lotteryEventId={lotteryEventId}_grade{grade}_lotterySet={lotterySet}_lotteryNumber={lotteryNumber}", LotteryWinningPrize, item);

    /// <summary>
    /// One key per event, grade and item: a second prize of the same grade in the same event has
    /// the same text.
    /// </summary>
    public static RewardKey ForScratch(int scratchEventId, int prizeGrade, ItemAmount item) =>
        new($"_scratchEventId={scratchEventId}_prizeGrade={prizeGrade}", Scratch, item);

    // The rest

    public static RewardKey ForLoginBonus(int loginBonusId, int loginCount, ItemAmount item) =>
        new($"_loginBonusId={loginBonusId}_loginCount={loginCount}", LoginBonus, item);
    /// <summary>
    /// The target id separates the presents drawn from the same pool set.
    /// </summary>
    public static RewardKey ForHideoutCharacterPresent(int itemPoolSetId, int targetId, ItemAmount item) =>
        new(Pool(itemPoolSetId, targetId), HideoutCharacterPresent, item);
    public static RewardKey ForHideoutSocialGift(int itemPoolSetId, int targetId, ItemAmount item) =>
        new(Pool(itemPoolSetId, targetId), HideoutSocialGift, item);
    /// <summary>
    /// The text contains no count or date, so every grant for the same target has the same text.
    /// </summary>
    public static RewardKey ForGiftBoxAdReward(int pickItemTargetId, ItemAmount item) =>
        new($"_pickItemTargetId={pickItemTargetId}", GiftBoxAdReward, item);
    public static RewardKey ForCompensation(int compensationPrimaryIndex, ItemAmount item) =>
        new($"_compensationPrimaryIndex={compensationPrimaryIndex}", Compensation, item);
    /// <summary>
    /// Differs from ForCompensation in both the source and the name of the id, so equal numbers in
    /// the two lists do not clash.
    /// </summary>
    public static RewardKey ForPersonalCompensation(int personalCompensationId, ItemAmount item) =>
        new($"_personalCompensationId={personalCompensationId}", PersonalCompensation, item);
    /// <summary>
    /// The id is text and goes in unchanged, so its exact spelling, including upper and lower case,
    /// is part of the key.
    /// </summary>
    public static RewardKey ForOfferWallReward(string achievedId, ItemAmount item) =>
        new("_achievedId=" + achievedId, OfferWallReward, item);
    public static RewardKey ForTeamRankReward(int deckRankId, ItemAmount item) => new($"_deckRankId={deckRankId}", TeamRankReward, item);
    /// <summary>
    /// Both ids are needed, because a pack can hold several items. Like the other shop keys, it has
    /// no purchase count.
    /// </summary>
    public static RewardKey ForShopPackAdReward(int shopPackId, int shopPackDetailId, ItemAmount item) =>
        new($"_shopPackId={shopPackId}_shopPackDetailId={shopPackDetailId}", ShopPackAdReward, item);
    /// <summary>
    /// The culture could only affect the minus sign here, as an int without a format has no group
    /// separators.
    /// </summary>
    public static RewardKey ForShopItemReward(int shopItemId, ItemAmount item) =>
        new(string.Create(CultureInfo.InvariantCulture, $"_shopItemId={shopItemId}"), ShopItemReward, item);
    /// <summary>
    /// Names the exchange and the item in it, but not how often the player has exchanged.
    /// </summary>
    public static RewardKey ForExchangeReward(int exchangeId, int exchangeItemId, ItemAmount item) =>
        new($"_exchangeId={exchangeId}_exchangeItemId={exchangeItemId}", ExchangeReward, item);

    /// <summary>
    /// Shared by the drops of all stage types, so an edit here would change the keys of all of them
    /// at once. Stage 12, reward 3, detail 4 gives
    /// "_stageId=12_stageRewardId=3_stageRewardDetailId=4".
    /// </summary>
    static string Drops(int stageId, int rewardId, int detailId) =>
        $"_stageId={stageId}_stageRewardId={rewardId}_stageRewardDetailId={detailId}";
    static string Pool(int setId, int targetId) => $"_itemPoolSetId={setId}_targetId={targetId}";
    /// <summary>
    /// Starts with an underscore and ends without one, because the stage fragment that follows
    /// brings its own.
    /// </summary>
    static string Event(string kind, int eventId, int level) => $"_{kind}_eventId={eventId}_level={level}";

    /// <summary>
    /// The place is the event fragment, or blank outside of events. Callers pass the two sources of
    /// their own stage type.
    /// </summary>
    static RewardKey FirstOrRank(string place, int stageId, StageRewardKind kind, RewardSource first, RewardSource rank, ItemAmount item)
    {
        // Every kind except Rank counts as a first reward, so a new StageRewardKind would get the
        // first-clear source unless it is handled here.
        var source = kind == StageRewardKind.Rank ? rank : first;
        // The source appears twice in the full text: RewardKey puts it at the start, and the
        // detail repeats it, as in "_stageId=12_rewardType=StageClearFirstReward".
        return new($"{place}_stageId={stageId}_rewardType={source}", source, item);
    }
}
