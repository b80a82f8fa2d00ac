/*
 * Reads and writes the player's single status record. The getters return a fallback while there is
 * no record, and the setters go through the private Change, which hands the record to the store.
 * InitializeStatus creates the record with its starting values. Most setters store what they are
 * given, so limits are up to the caller; AddOstraCoin, SetUseDeckId and AdvanceTutorialStatus have
 * rules of their own. Dates are kept as texts, with AppConstants.UnsetText for a date that was
 * never set.
 */
using System.Globalization;

namespace Ostra;

/// <summary>The player's one status record: level, stamina, money, first steps, counters, and what was shown when.</summary>
public static partial class StatusAPI
{
    /// <summary>
    /// The tutorial is over when its status is above 5, so 5 itself is still in progress. A birth
    /// date has four digits for the year and two for the month.
    /// </summary>
    const int LastTutorialStatus = 5, BirthDateLength = 6;

    public static PlayerStatusRecord? GetStatus() => Player.PlayerStatus;

    public static void InitializeStatus()
    {
        // An existing record stays untouched. Some starting values below differ from the getters'
        // fallbacks: stamina is 5 here but 0 without a record, and the review question is enabled
        // here but disabled without one.
        if (GetStatus() is not null) return;
        const string never = AppConstants.UnsetText;
        Store.Save(new PlayerStatusRecord
        {
            // An unset recovery date counts as long ago, so that new players start with a full bar.
            Id = 1, Level = 1, StaminaCount = 5, StaminaRecoveryDate = never, UseDeckId = 1, StayMapId = 101, TutorialStatus = 1,
            BirthDate = never, ThumbnailId = 1, TitleId = 1, DeckPower = 2990, EnableReview = true, StayCountryId = (int)CountryType.Japan,
            LastAppealGoldPassDate = never, AprilFoolStoryRead = never, BuyTrainingBoostDate = never, UserLevelPassDailyAccessDate = never,
            LastAppealPlatinumPassDate = never,
        });
    }

    /// <summary>
    /// The result tells whether the store made the change. AdvanceTutorialStatus relies on it
    /// before it reports anything.
    /// </summary>
    static bool Change(Action<PlayerStatusRecord> change) => Store.Change(GetStatus(), change);

    // Level and stamina

    public static int GetLevel() => GetStatus()?.Level ?? 1;
    public static int GetExp() => GetStatus()?.Exp ?? 0;
    public static int GetStaminaCount() => GetStatus()?.StaminaCount ?? 0;
    public static string GetStaminaRecoveryDate() => GetStatus()?.StaminaRecoveryDate ?? AppConstants.UnsetText;
    public static int GetStaminaAdRewardRecoveryCount() => GetStatus()?.StaminaAdRewardRecoveryCount ?? 0;

    /// <summary>
    /// The level and the mission progress that depends on it share one transaction, so that neither
    /// is stored without the other.
    /// </summary>
    public static void SetLevel(int level) => Store.InTransaction(() =>
    {
        Change(status => status.Level = level);
        PlayerMissionAPI.RaiseProgressTo(MissionKeys.PlayerLevel, level);
    });
    public static void SetExp(int exp) => Change(status => status.Exp = exp);
    /// <summary>
    /// Count and recovery date are separate writes. A caller that must keep them consistent wraps
    /// both in a transaction.
    /// </summary>
    public static void SetStaminaCount(int count) => Change(status => status.StaminaCount = count);
    public static void SetStaminaRecoveryDate(string date) => Change(status => status.StaminaRecoveryDate = date);
    public static void SetStaminaAdRewardRecoveryCount(int count) => Change(status => status.StaminaAdRewardRecoveryCount = count);

    // Money

    public static int GetOstraCoin() => GetStatus()?.OstraCoin ?? 0;
    public static bool HasOstraCoin(int amount) => GetOstraCoin() >= amount;

    /// <summary>Adds or, if negative, spends coins. If there aren't enough, nothing is spent.</summary>
    /// <returns>The balance afterwards.</returns>
    public static int AddOstraCoin(int amount)
    {
        // Added as long, because the sum can exceed an int: 2,147,483,000 + 1,000 is stored as
        // 2,147,483,647. With 30 coins and an amount of -50 the sum is -20, so nothing changes and
        // 30 is returned.
        var sum = (long)GetOstraCoin() + amount;
        if (sum >= 0) Change(status => status.OstraCoin = (int)Math.Min(sum, int.MaxValue));
        return GetOstraCoin();
    }

    // Decks

    public static int GetUseDeckId() => GetStatus()?.UseDeckId ?? 0;
    public static int GetDeckPower() => GetStatus()?.DeckPower ?? 0;
    public static int GetHighestDeckPower() => GetStatus()?.HighestDeckPower ?? 0;

    public static void SetUseDeckId(int deckId)
    {
        // Zero and negative ids are ignored, and the deck in use stays selected.
        if (deckId > 0) Change(status => status.UseDeckId = deckId);
    }

    /// <summary>
    /// The two powers are independent: setting the current one doesn't raise the highest, and
    /// neither setter compares with the old value.
    /// </summary>
    public static void SetDeckPower(int power) => Change(status => status.DeckPower = power);
    public static void SetHighestDeckPower(int power) => Change(status => status.HighestDeckPower = power);

    // Counters

    public static int GetLoginCount() => GetStatus()?.LoginCount ?? 0;
    public static int GetStageClearCount() => GetStatus()?.StageClearCount ?? 0;
    public static int GetStagePlayCount() => GetStatus()?.StagePlayCount ?? 0;
    public static int GetHideoutLayoutScore() => GetStatus()?.HideoutLayoutScore ?? 0;

    public static void IncrementLoginCount() => Change(status => status.LoginCount++);
    public static void IncrementStagePlayCount() => Change(status => status.StagePlayCount++);
    public static void IncrementStageClearCount() => Change(status => status.StageClearCount++);
    public static void SetHideoutLayoutScore(int score) => Change(status => status.HideoutLayoutScore = score);

    // First steps

    public static int GetTutorialStatus() => GetStatus()?.TutorialStatus ?? 0;
    public static bool IsTutorialFinished() => GetTutorialStatus() > LastTutorialStatus;

    /// <summary>
    /// Translates a tutorial status into the step that analytics counts. Statuses without such a
    /// step give None, for which nothing is sent.
    /// </summary>
    public static TutorialAnalyticsStep TutorialStepOfStatus(int status) => status switch
    {
        (int)TutorialStep.GachaChara => TutorialAnalyticsStep.GachaCharacter,
        (int)TutorialStep.GachaCard => TutorialAnalyticsStep.GachaSupport,
        _ => TutorialAnalyticsStep.None,
    };

    public static void AdvanceTutorialStatus()
    {
        // Remembers the status from before the increment, because the step to report is the one
        // just completed.
        var done = GetTutorialStatus();
        // Keeps completion from being reported again: the call at status 5 raises it to 6 and
        // reports, and the next call stops here.
        if (done > LastTutorialStatus) return;
        if (!Change(status => status.TutorialStatus++)) return;
        if (TutorialStepOfStatus(done) is not TutorialAnalyticsStep.None and var step) Analytics.Tutorial(step);
        // Reads the status again, now incremented, so this passes in the call that completes the
        // last step.
        if (!IsTutorialFinished()) return;
        Analytics.Tutorial(TutorialAnalyticsStep.Complete);
        Settings.Set(SettingKeys.IsTutorialCompleted, 1);
    }

    public static bool GetIsWatchedOpeningStory() => GetStatus()?.IsWatchedOpeningStory ?? false;
    public static bool GetIsFirstBundleDownLoad() => GetStatus()?.IsFirstBundleDownLoad ?? false;
    public static void SetIsWatchedOpeningStory(bool isWatched) => Change(status => status.IsWatchedOpeningStory = isWatched);
    public static void SetIsFirstBundleDownLoad(bool isDone) => Change(status => status.IsFirstBundleDownLoad = isDone);

    // What others see

    public static int GetTitleId() => GetStatus()?.TitleId ?? 0;
    public static void SetTitleId(int emblemId) => Change(status => status.TitleId = emblemId);

    /// <summary>
    /// Changes the three values together, because GetThumbnailKey combines them into one name.
    /// </summary>
    public static void SetThumbnail(int characterId, int costumeSkinId, int rarity) => Change(status =>
    {
        status.ThumbnailId = characterId;
        status.ThumbnailAnotherCostumeSkinId = costumeSkinId;
        status.ThumbnailRarity = rarity;
    });

    /// <summary>The name of the profile's picture: the courier, the costume if it wears one, and the rarity (4 for an awakened look).</summary>
    public static string GetThumbnailKey()
    {
        if (GetStatus() is not { } status) return "";
        // Parts that are 0 are left out: courier 12 with costume 3 and rarity 4 gives "12_3_r4",
        // and without both just "12". ThumbnailKey.Parse reads this format, so change them
        // together.
        var costume = status.ThumbnailAnotherCostumeSkinId > 0 ? $"_{status.ThumbnailAnotherCostumeSkinId}" : "";
        var rarity = status.ThumbnailRarity > 0 ? $"_r{status.ThumbnailRarity}" : "";
        return $"{status.ThumbnailId}{costume}{rarity}";
    }

    // Age

    public static string GetBirthDate() => GetStatus()?.BirthDate ?? AppConstants.UnsetText;
    public static void SetBirthDate(string yearAndMonth) => Change(status => status.BirthDate = yearAndMonth);

    /// <summary>Returns 0 if the age is unknown, 1 below 16, 2 below 20, and 3 for adults.</summary>
    public static int GetAgeBand()
    {
        // A missing text or one of another length counts as an unknown age.
        if (GetBirthDate() is not { Length: BirthDateLength } birth) return 0;
        // The limits belong to the upper band: 15 gives 1, 16 and 19 give 2, and 20 gives 3.
        return AgeInYears(birth, TimeUtility.Now) switch { < 16 => 1, < 20 => 2, _ => 3 };
    }

    /// <param name="birth">Year and month, "200105": the birthday counts at the month's end.</param>
    public static int AgeInYears(string birth, DateTime date)
    {
        // Written as yyyyMMdd, dates can be subtracted as numbers, and dividing by 10000 leaves
        // the full years. The birth text must consist of digits, because int.Parse throws
        // otherwise.
        var today = int.Parse(date.ToString("yyyyMMdd", CultureInfo.InvariantCulture), CultureInfo.InvariantCulture);
        // Day 99 is after every real day, so the year counts from the following month. For
        // "200105", 20210531 - 20010599 = 199932 gives 19, and 20210601 - 20010599 = 200002 gives
        // 20.
        var birthday = int.Parse(birth + "99", CultureInfo.InvariantCulture);
        // A birth month that isn't over yet gives a negative difference, which counts as age 0.
        return Math.Max(0, today - birthday) / 10000;
    }

    // Where the player is

    public static CountryType GetStayCountry()
    {
        // This getter can write: a record whose country is 0 gets Japan stored. Without a record
        // nothing is written, and Japan is just returned.
        if (GetStatus() is { StayCountryId: 0 }) SetStayCountryId((int)CountryType.Japan);
        return (CountryType)(GetStatus()?.StayCountryId ?? (int)CountryType.Japan);
    }

    public static void SetStayCountryId(int countryId) => Change(status => status.StayCountryId = countryId);

    // Offers and questions, each shown once or once in a while

    public static bool GetIsPushOnAppealed() => GetStatus()?.IsPushOnAppealed ?? false;
    public static bool GetEnableReview() => GetStatus()?.EnableReview ?? false;
    public static string GetLastAppealGoldPassDate() => GetStatus()?.LastAppealGoldPassDate ?? AppConstants.UnsetText;
    public static string GetLastAppealPlatinumPassDate() => GetStatus()?.LastAppealPlatinumPassDate ?? AppConstants.UnsetText;

    /// <summary>Whether the training boost is active. It lasts for the day on which it was bought.</summary>
    public static bool GetIsTrainingBoost()
    {
        // The flag alone isn't enough, because it can still be set after the day of purchase.
        if (GetStatus() is not { IsTrainingBoost: true, BuyTrainingBoostDate: var boughtAt }) return false;
        // IsDate comes first, so that a text it rejects makes the boost inactive instead of being
        // parsed.
        return TimeUtility.IsDate(boughtAt) && !TimeUtility.HasDayChangedSince(TimeUtility.ParseToSeconds(boughtAt));
    }

    public static bool GetIsNoNeedUploadUserData() => GetStatus()?.IsNoNeedUploadUserData ?? false;
    public static bool GetIsExpandedShopAppeal() => GetStatus()?.IsExpandedShopAppeal ?? false;

    public static void SetIsPushOnAppealed(bool isAppealed) => Change(status => status.IsPushOnAppealed = isAppealed);
    public static void SetEnableReview(bool isEnabled) => Change(status => status.EnableReview = isEnabled);
    public static void SetLastAppealGoldPassDate(string date) => Change(status => status.LastAppealGoldPassDate = date);
    public static void SetLastAppealPlatinumPassDate(string date) => Change(status => status.LastAppealPlatinumPassDate = date);
    public static void SetUserLevelPassDailyAccessDate(string date) => Change(status => status.UserLevelPassDailyAccessDate = date);
    /// <summary>
    /// Flag and date are set together, since GetIsTrainingBoost needs both.
    /// </summary>
    public static void SetTrainingBoost(bool isActive, string boughtAt) => Change(status =>
    {
        status.IsTrainingBoost = isActive;
        status.BuyTrainingBoostDate = boughtAt;
    });
    /// <summary>
    /// Leaves the purchase date as it is, because without the flag the boost is inactive anyway.
    /// </summary>
    public static void ClearTrainingBoost() => Change(status => status.IsTrainingBoost = false);
    public static void SetIsNoNeedUploadUserData(bool isNotNeeded) => Change(status => status.IsNoNeedUploadUserData = isNotNeeded);
    public static void SetIsExpandedShopAppeal(bool isExpanded) => Change(status => status.IsExpandedShopAppeal = isExpanded);
}
