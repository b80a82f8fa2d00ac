using System.Numerics;

namespace Ostra;

public static class AppConstants
{
    public const int TargetFrameRate = 60;
    public static readonly Vector2 ReferenceResolution = new(640, 1136);

    /// <summary>Stands for "not set" in stored settings, master data and the player's tables.</summary>
    public const string UnsetText = "0";

    /// <summary>The idle event has two courses. Ids from here on belong to <see cref="IdleContentKind.Limited"/>.</summary>
    public const int IdleEventValueOffset = 1_000_000;

    /// <summary>Further taps within this time are ignored.</summary>
    public const int TapThrottleSeconds = 1;

    /// <summary>The length of the code that identifies an inquiry to support.</summary>
    public const int InquiryCodeLength = 8;

    public const int MonthsBackShort = -2, MonthsBackLong = -4;

    // Cameras with a higher depth are drawn on top.
    public const int TutorialCameraDepth = 101, BackgroundCameraDepth = 500, WorldCameraDepth = 501, UiCameraDepth = 502,
        StoryCameraDepth = 5000,
        OverlayCameraDepth = 5000, PopupCanvasCameraDepth = 10000, PopupCameraDepth = 10001, LoadingCameraDepth = 15000,
        FilmCameraDepth = 15500, ErrorPopupCanvasCameraDepth = 16000, TapEffectCameraDepth = 20000;
}

/// <summary>Keys of the settings that are stored on this device.</summary>
public static class SettingKeys
{
    public const string SelectedLocale = "selected-locale", IsSelectedLocale = "is_selected_locale", IsConfirmAge = "is_confirm_age",
        IsAgeOverSixteen = "is_age_over_sixteen",
        IsConfirmDataHandling = "is_confirm_data_handling", TitleDisplayUserId = "title_display_userId", BgmVolume = "bgm_volume_for_boot",
        SeVolume = "se_volume_for_boot", VoiceVolume = "voice_volume_for_boot", BootEventDate = "kelvane_event_date",
        IsEnableBootEvent = "is_enable_kelvane_boot",
        IsEnableAprilFoolBoot = "is_enable_april_fool_boot", IsTutorialCompleted = "is_tutorial_completed",
        LoadingImageCountryId = "loading_image_country_id",
        LastShownDownloadRewardVersion = "last_shown_rdl_reward_info_popup_version", LimitedEditionTitle = "limited_edition_title",
        LimitedEditionEnd = "limited_edition_end",
        IsShownAssetsReward2022 = "is_show_assets_dl_reward_info_popup_2022",
        IsShownAssetsReward6 = "is_show_assets_dl_reward_info_popup_vellum6", StorageIdentity = "storage_identity",
        DrawInPresentation = "draw_in_film", UnseenDraws = "unseen_draws", UnseenWebPurchases = "unseen_web_purchases",
        HasRestoredPurchase = "has_restored_purchase";
}
