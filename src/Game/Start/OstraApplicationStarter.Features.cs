using System.Globalization;
using Ostra.InGame;
using Ostra.OutGame.LoginBonus;
using Ostra.Starter.Scene;
using Ostra.UI.Ads;
using SharedOutGame.LoginBonus;

namespace Ostra;

/// <summary>This part gets the features ready that work beside all scenes, and mends old data.</summary>
public sealed partial class OstraApplicationStarter
{
    static readonly TimeSpan ExplanationTime = TimeSpan.FromSeconds(3);

    static void SetUpServices()
    {
        // Before the first battle, too: what a broken-off stage is owed comes at the start.
        StageHost.Current = new OutGameStageHost();
        var log = new AnalyticsLog();
        Locator.Instance.Register<IAnalyticsService>(log);
        Locator.Instance.Register<IPushMessagingService>(log);
        Locator.Instance.Register<IAttributionService>(new AttributionLog());
        var cover = new AdLoadingScreen();
        cover.Setup(AppConstants.ReferenceResolution, AppConstants.LoadingCameraDepth);
        RewardedVideoAd.Setup(new TownFilms(), cover, new AdClientExceptionHandler());
    }

    /// <summary>Nobody measures children: the game waits until it is certain.</summary>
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

    /// <summary>After each login: who was away for long has a login bonus of their own, and time to arrive.</summary>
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

    /// <summary>So much has come in the meantime that both passes wait for a day with less to read, each for its own.</summary>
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

    /// <summary>Players are told why they wait. The explanation stays long enough to be read.</summary>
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
