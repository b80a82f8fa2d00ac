using System.Globalization;
using Ostra.InGame;
using Ostra.OutGame.LoginBonus;
using Ostra.Starter.Scene;
using Ostra.UI.Ads;
using SharedOutGame.LoginBonus;

namespace Ostra;

/// <summary>This part sets up the features that work in every scene, and repairs old data.</summary>
public sealed partial class OstraApplicationStarter
{
    static readonly TimeSpan ExplanationTime = TimeSpan.FromSeconds(3);

    static void SetUpServices()
    {
        // Needed before the first battle, too: the map uses the host to give back the tickets of an interrupted raid.
        StageHost.Current = new OutGameStageHost();
        var log = new AnalyticsLog();
        Locator.Instance.Register<IAnalyticsService>(log);
        Locator.Instance.Register<IPushMessagingService>(log);
        Locator.Instance.Register<IAttributionService>(new AttributionLog());
        var cover = new AdLoadingScreen();
        cover.Setup(AppConstants.ReferenceResolution, AppConstants.LoadingCameraDepth);
        RewardedVideoAd.Setup(new FilmAdService(), cover, new AdClientExceptionHandler());
    }

    /// <summary>Turns attribution off for players under 16, and waits until that has taken effect.</summary>
    static async Task StartAnalyticsAsync(CancellationToken token)
    {
        Analytics.Initialize(IsOverSixteen);
        if (!IsOverSixteen) Analytics.SetAttributionEnabled(false);
        RewardedVideoAd.AllowDataUse(Analytics.IsAttributionEnabled());
        if (!IsOverSixteen) await Wait.Until(() => !Analytics.IsAttributionEnabled(), token);
    }

    static void SetUpLoginBonus()
    {
        var adapter = new OstraLoginBonusAdapter();
        LoginBonusFacade.Setup<PlayerLoginBonusRecord>(new LoginBonusContext(
            adapter, adapter, adapter, adapter, adapter, TimeSpan.FromHours(CommonConstants.GetInt("date_reset_hour")),
            TimeUtility.DateFormat));
        WelcomeBack();
    }

    /// <summary>
    /// Called after each login, except for those during a battle or mini-game. Players who were
    /// away for long get a login bonus of their own, and no offers for passes on the same day.
    /// </summary>
    internal static void WelcomeBack()
    {
        if (!TimeSpan.TryParse(AccountAPI.GetLastLoginInterval(), CultureInfo.InvariantCulture, out var absence)) return;
        RecordStore.Instance.InTransaction(() =>
        {
            LoginBonusFacade.Refresh<PlayerLocalPeriodLoginBonusRecord>(absence, TimeUtility.Now);
            AccountAPI.ForgetLastLoginInterval();
            if (DataContainers.Instance.PlayerData.PlayerLocalPeriodLoginBonusList.Exists(bonus => bonus.StartDate == LoginBonusDefaultDates.MinimumDate))
                OfferPassesLater();
        });
    }

    /// <summary>Postpones the offers for both passes, as returning players have enough to read today. They come on different days.</summary>
    static void OfferPassesLater()
    {
        StatusAPI.SetLastAppealPlatinumPassDate(TimeUtility.FormatDate(TimeUtility.Now.AddDays(1)));
        StatusAPI.SetLastAppealGoldPassDate(TimeUtility.FormatDate(TimeUtility.Now.AddDays(3)));
    }

    static async Task ApplyDataFixesAsync(CancellationToken token)
    {
        if (await MarathonRewardConfiscationFix.RunAsync(token))
            await AskAsync<CommonPopup>(popup => popup.Setup(
                CommonTexts.GetText("miid001_confiscation_title", LocalizedText.Get("christmas-event-data-confiscation-popup-title")),
                CommonTexts.GetText("miid001_confiscation_content", LocalizedText.Get("christmas-event-data-confiscation-description")),
                PopupTexts.Close), token);
        DataRepair[] repairs =
        [
            new BankPurchaseFlagFix(), new StageNodeFix(), new AmericaAllClearFix(), new MissionProgressFix(), new MainMissionRewardFix(),
            new MissionDuplicateFix(), new HideoutVoicePackFix(),
        ];
        foreach (var repair in repairs) Try(repair.GetType().Name, repair.Run);
        var isReductionNeeded = false;
        Try(nameof(PlayDataReducer), () => isReductionNeeded = PlayDataReducer.IsNeeded());
        if (isReductionNeeded) await ReducePlayDataAsync(token);
    }

    /// <summary>Removes old rows from the player's data. A popup explains the wait, and stays long enough to be read.</summary>
    static async Task ReducePlayDataAsync(CancellationToken token)
    {
        await LoadingScreen.HideAsync(CancellationToken.None, LoadingScreenKind.Indicator);
        var popup = AppServices.PopupProvider.Provide<CommonPopup>();
        popup.Setup(LocalizedText.Get("miid002-fix-explanation-title"), LocalizedText.Get("miid002-fix-explanation-content"));
        try
        {
            var shown = Wait.RealSeconds((float)ExplanationTime.TotalSeconds, token);
            await PlayDataReducer.Reduce(token);
            await shown;
        }
        finally
        {
            popup.Hide();
            await LoadingScreen.ShowAsync(LoadingScreenKind.Indicator, token);
        }
    }
}
