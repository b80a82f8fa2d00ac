/*
 * Supplies titles, descriptions and button labels for error popups. Each read looks the text up
 * again through LocalizedText, or through PopupTexts for the shared labels, and nothing is kept
 * here. The keys are plain strings, so the compiler doesn't notice when one no longer matches the
 * text files.
 */
namespace Ostra.Data;

/// <summary>What most error popups say.</summary>
public static class ErrorPopupTexts
{
    public static string OkLabel => PopupTexts.Ok;
    public static string SecondOkLabel => PopupTexts.Ok;
    public static string DefaultErrorTitle => LocalizedText.Get("error-popup-config-default-error-title");
    /// <summary>
    /// Goes through Format because the code is filled into the text. Format also settles Korean
    /// particles after the value: with code 1, "{0}을(를)" becomes "1을", as the spoken digit 일 ends
    /// in a consonant.
    /// </summary>
    public static string DefaultErrorDescription(object code) => LocalizedText.Format("error-popup-config-default-error-desc", code);
    public static string AdRewardErrorTitle => LocalizedText.Get("error-popup-config-ad-reward-error-title");
    public static string AdRewardErrorDescription => LocalizedText.Get("error-popup-config-ad-reward-error-desc");
    public static string BackToTitleLabel => LocalizedText.Get("error-popup-config-default-error-back-to-title");
    public static string GameVersionUpdateTitle => LocalizedText.Get("error-popup-config-popup-game-version-update-title");
    public static string GameVersionUpdateDescription => LocalizedText.Get("error-popup-config-popup-game-version-update-desc");
    public static string MigrationFinishedTitle => LocalizedText.Get("error-popup-config-popup-migration-finished-title");
    public static string MigrationFinishedDescription => LocalizedText.Get("error-popup-config-popup-migration-finished-desc");
    public static string MaintenanceTitle => LocalizedText.Get("error-popup-config-maintenance-title");
    public static string CloseLabel => PopupTexts.Close;
    public static string ForceUpdateTitle => LocalizedText.Get("error-popup-config-force-update-title");
    public static string ForceUpdateDescription => LocalizedText.Get("error-popup-config-force-update-desc");
    public static string ForceUpdateYesLabel => LocalizedText.Get("error-popup-config-force-update-yes");
}
