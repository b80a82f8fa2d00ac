using SharedOutGame.Common;
using SharedOutGame.Tallis;

namespace Ostra;

/// <summary>
/// Checks whether the player can continue. If the session gate says no, a popup tells
/// them why and leads back to the title, so callers only have to stop.
/// </summary>
public static class TallisHelper
{
    const int FirstErrorCode = 31000, UnknownErrorCode = 31001;

    public static void Initialize()
    {
        var retries = new RetrySettings(
            CommonConstants.GetInt("common_timeout_milliseconds", 3000), CommonConstants.GetInt("common_retry_count", 3),
            CommonConstants.GetInt("common_retryInterval_milliseconds", 1000));
        TallisClient.Instance.Initialize(new TallisSettings(new TallisAdapter(), new GateLogger(), retries)
        {
            Http = BackendConnection.Http, ApplicationVersion = AppVersionCheck.Current,
        });
    }

    /// <returns>True if the player can't continue. They have been told why.</returns>
    public static Task<bool> ValidateInterruptionAsync(CancellationToken cancellation) => ValidateAsync(showDateChange: true, cancellation);

    /// <summary>Like <see cref="ValidateInterruptionAsync"/>, but ignores a new day: <see cref="UpdateInAppDateAsync"/> follows at startup.</summary>
    public static Task<bool> ValidateInterruptionOnStartAsync(CancellationToken cancellation) =>
        ValidateAsync(showDateChange: false, cancellation);

    public static Task UpdateInAppDateAsync(CancellationToken cancellation) => Guard(async () =>
    {
        await TallisClient.Instance.UpdateInAppDate(cancellation);
        return true;
    });

    static Task<bool> ValidateAsync(bool showDateChange, CancellationToken cancellation) => Guard(async () =>
    {
        switch (await TallisClient.Instance.ValidateInterruptionApplication(cancellation))
        {
            case { IsInterrupted: false }: return false;
            case MaintenanceInterruption maintenance:
                ErrorPopupUtility.ShowMaintenancePopup(maintenance);
                return true;
            case UpdateRequiredInterruption:
                await BackUpBeforeUpdateAsync(cancellation);
                ErrorPopupUtility.ShowNeedUpdatePopup();
                return true;
            case DateChangedInterruption when showDateChange:
                ErrorPopupUtility.ShowDateUpdatePopup();
                return true;
            case DateChangedInterruption:
                // The gate stops at a new day, without checking for a ban.
                if (!TallisClient.Instance.ValidateBanUser()) return false;
                ErrorPopupUtility.ShowBannedUserPopup(AccountAPI.GetDisplayableUserId());
                return true;
            case BannedInterruption banned:
                ErrorPopupUtility.ShowBannedUserPopup(banned.Id);
                return true;
            default: throw new NotSupportedException("未対応の中断タイプ (unknown reason to stop)");
        }
    });

    /// <summary>Uploads a backup, because a new version may change the database. If that fails, the player can update all the same.</summary>
    public static async Task BackUpBeforeUpdateAsync(CancellationToken cancellation)
    {
        if (CommonConstants.GetInt("backup_upload_enabled") == 0 || !StatusAPI.IsTutorialFinished()) return;
        if (AccountAPI.GetDisplayableUserId() is not { } id || string.IsNullOrWhiteSpace(id)) return;
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        patience.CancelAfter(TimeSpan.FromMinutes(1));
        try
        {
            await AppServices.LoadingScreen.CoverAsync(() => DataMigrationService.UploadBackupAsync(new(id), patience.Token));
        }
        catch (Exception failure)
        {
            Log.Warning($"no backup before the update: {failure.Message}");
        }
    }

    static async Task<T> Guard<T>(Func<Task<T>> ask)
    {
        try
        {
            return await ask();
        }
        catch (Exception failure) when (failure is not (OperationCanceledException or NotSupportedException))
        {
            var (texts, code) = failure switch
            {
                ValidateInterruptionApplicationException gate =>
                    ("validate-interruption-application-exception", Code((int)gate.Reason, gate)),
                UpdateInAppDateException date => ("update-in-app-date-exception", Code((int)date.Reason, date)),
                _ => ("unknown-error-popup", $"{UnknownErrorCode}"),
            };
            ErrorPopupUtility.ShowGoToTitlePopup(
                LocalizedText.Get($"tallis-helper-{texts}-title"), LocalizedText.Format($"tallis-helper-{texts}-description", code));
            throw;
        }
    }

    static string Code(int reason, Exception failure) =>
        $"{FirstErrorCode + reason}" + (failure.InnerException is ServerTimeApiException time ? $"_{(int)time.Reason}" : "");

    sealed class GateLogger : IOutGameLogger
    {
        public void Info(string text) => Log.Info(text);
        public void Warning(string text) => Log.Warning(text);
    }
}
