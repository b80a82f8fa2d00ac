/*
 * Turns game events into names, made of parts joined by colons, and hands them to the registered
 * IAnalyticsService. The event methods choose and format the parts, SendDesignEvent joins them,
 * and Report finds the service and catches what it throws. Some methods also call Attribution, or
 * only that, and it sends through the same Report. Padding is part of a name, so swapping Id and
 * Plain would split an event's figures between two names.
 */
using Shared.Utility;
using SharedOutGame.Lottery;
using static Ostra.AnalyticsEventNames;

namespace Ostra;

/// <summary>Reports what players do, with a method for each event. Errors are logged, and never disturb the game.</summary>
public static class Analytics
{
    /// <summary>Starts analytics, and <see cref="Attribution"/> with it.</summary>
    public static void Initialize(bool isAgeOverSixteen)
    {
        // The user id is read inside the callback, so a failure there is logged too, and doesn't
        // keep Attribution from starting.
        Report<IAnalyticsService>(service => service.Start(AccountAPI.GetDisplayableUserId()));
        Attribution.Initialize(isAgeOverSixteen);
    }

    /// <summary>
    /// The answer may be out of date: it is the stored state, true at first, while a newer one is
    /// requested in the background.
    /// </summary>
    public static bool IsAttributionEnabled() => Attribution.IsEnabled();
    public static void SetAttributionEnabled(bool enabled) => Attribution.SetEnabled(enabled);

    // Stages and map

    public static void StageClear(int stageId, StageType type) => SendDesignEvent("InGame", "StageClear", $"{type}", StageId(stageId));
    public static void LapClear(CountryType country, int count) => SendDesignEvent("InGame", "LapClear", $"{country}", Plain(count));
    public static void BoosterChanceDisplay() => SendDesignEvent("InGame", "BoosterChance", "Display");
    public static void BoosterChanceWatchAds() => SendDesignEvent("InGame", "BoosterChance", "WatchAds");
    public static void CountryTutorialComplete(CountryType country) => SendDesignEvent("CountryTutorialComplete", $"{country}");

    public static void AreaComplete(int areaId)
    {
        // Attribution only sends an event if master data has one for this area. The design event
        // doesn't depend on that: area 12 gives AreaComplete:0012.
        Attribution.TrackAreaComplete(areaId);
        SendDesignEvent("AreaComplete", Id(areaId));
    }

    public static void Tutorial(TutorialAnalyticsStep step)
    {
        // The step must not be None. Attribution throws for it outside the catch in Report, so the
        // caller gets the exception and no design event is sent.
        Attribution.TrackTutorialStep(step);
        SendDesignEvent("Tutorial", $"{step}");
    }

    // Recruiting and the team

    public static void PlayGacha(int gachaId, GachaPlayKind kind) => SendDesignEvent("PlayGacha", Id(gachaId), $"{kind}");
    public static void GachaStamp(int gachaStampId, int count) => SendDesignEvent("GachaStamp", Id(gachaStampId), Id(count));
    public static void GachaStampSelectChara(int characterId, int gachaStampId) =>
        SendDesignEvent("GachaStampSelectChara", Id(characterId), Id(gachaStampId));
    public static void StepUpGachaCount(int gachaId, int step) => SendDesignEvent("StepUpGachaCount", Plain(gachaId), Plain(step));
    public static void TrackCharacterCount(int count) => Attribution.TrackCharacterCount(count);
    public static void TrackLevelReached(int level) => Attribution.TrackLevelReached(level);

    // Shops and exchanges

    public static void PurchaseIapPack(int packId, AnalyticsPackPurchaseType place) =>
        SendDesignEvent("PurchaseIapPack", Id(packId), $"{place}");
    public static void Bank(int bankId, BankAppealState appeal, int bankRankId) =>
        SendDesignEvent("Bank", Id(bankId), $"{appeal}", Id(bankRankId));
    public static void Exchange(int exchangeId, ItemType type, int itemId) =>
        SendDesignEvent("Exchange", Id(exchangeId), $"{type}", Id(itemId));
    public static void LimitedExchange(int itemId) => SendDesignEvent("LimitedExchange", Id(itemId));
    public static void UseTradeTicket(int tradeId, ItemType type, int itemId) =>
        SendDesignEvent("UseTradeTicket", Plain(tradeId), $"{type}", Plain(itemId));
    public static void GetTradeTicket(RewardRoute route, string option, int count) =>
        SendDesignEvent("GetTradeTicket", option, Plain(count), $"{route}");
    public static void TrackShopPurchase(int iapId) => Attribution.TrackShopPurchase(iapId);
    public static void TrackStorePurchase(SoldProduct? product, int iapId) => Attribution.TrackStorePurchase(product, iapId);

    public static void OapPurchase(string? transactionId, int priceYen, int packId)
    {
        // Sent whatever the transaction id is. Attribution then treats a null or empty id as a
        // simulated purchase.
        SendDesignEvent("Pack", "OapPurchase", "Currency", Id(packId));
        Attribution.TrackPackPurchase(transactionId, priceYen, packId);
    }

    // Ads for gifts

    public static void PresentBoxWatchAds() => SendDesignEvent("PresentBox", "Ads");
    public static void GiftWatchAds(int count) => SendDesignEvent("Gift", "WatchAds", Id(count));

    // Events and mini-games

    public static void IdleOpStoryComplete(int idleId) => SendDesignEvent("Idle", "OPStoryComplete", Id(idleId));
    public static void IdleClearChapterCount(int idleId, IdleContentKind course, int chapterId) =>
        SendDesignEvent("Idle", "ClearChapterCount", Id(idleId), $"{course}", Id(chapterId));
    public static void IdleCompleteStoryChartCount(int idleId, IdleContentKind course) =>
        SendDesignEvent("Idle", "CompleteStoryChartCount", Id(idleId), $"{course}");
    public static void IdleBoostTimeWatchAds(int idleId) => SendDesignEvent("Idle", "BoostTime", "WatchAds", Id(idleId));
    /// <summary>
    /// The ticket count is sent as the event's value and not in its name, so different counts share
    /// one name. The int in first place selects the overload with a float.
    /// </summary>
    public static void GetLottery(LotteryCampaign campaign, int tickets) => SendDesignEvent(tickets, "GetLottery", $"{campaign}");
    public static void HasLottery(int tickets) => SendDesignEvent(tickets, "HasLottery");
    public static void WinningLotteryGrade(WinningGrade grade, int tickets) => SendDesignEvent(tickets, "WinningLotteryGrade", $"{grade}");
    public static void MiniGamePlay(int gameId, int score) => MiniGame("Play", gameId, score);
    public static void MiniGameStageClear(int gameId, int score) => MiniGame("StageClear", gameId, score);

    /// <summary>
    /// A score of 0 adds no range to the name. Otherwise the upper end belongs to the range: in
    /// game 3, a score of 120 gives MiniGame:Play:3:0100_0150, while 50 ends in 0000_0050 and 3001
    /// in 3000_.
    /// </summary>
    static void MiniGame(string moment, int gameId, int score) =>
        SendDesignEvent(["MiniGame", moment, Plain(gameId), .. score == 0 ? Array.Empty<string>() : [Bucket(score, MiniGameScoreBuckets)]]);

    /// <summary>
    /// Sends null as the value, for events that are only counted. The parts mustn't contain colons,
    /// or the name gets extra levels.
    /// </summary>
    public static void SendDesignEvent(params string[] parts) =>
        Report<IAnalyticsService>(service => service.SendDesignEvent(string.Join(':', parts), null));
    public static void SendDesignEvent(float value, params string[] parts) =>
        Report<IAnalyticsService>(service => service.SendDesignEvent(string.Join(':', parts), value));

    /// <summary>Calls a service, if there is one. Exceptions are only logged.</summary>
    internal static void Report<T>(Action<T> send) where T : class
    {
        // Without a registered service the event is dropped, not kept for later.
        if (Locator.Instance.Resolve<T>() is not { } service) return;
        try
        {
            send(service);
        }
        catch (Exception unsent)
        {
            Log.Warning($"analytics call failed: {unsent.Message}");
        }
    }
}
