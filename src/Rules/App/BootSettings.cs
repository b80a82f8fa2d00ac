namespace Ostra;

/// <summary>
/// What the title screen needs to know before any data is loaded, above all whether it shows the title of a limited edition.
/// </summary>
public static class BootSettings
{
    /// <summary>The path of the limited edition's title. Empty or <see cref="AppConstants.UnsetText"/> if there is none, or if it has ended.</summary>
    public static string LimitedEditionTitle
    {
        get
        {
            var end = Settings.GetText(SettingKeys.LimitedEditionEnd);
            var hasEnded = TimeUtility.IsDate(end) && TimeUtility.HasReached(end);
            return hasEnded ? AppConstants.UnsetText : Settings.GetText(SettingKeys.LimitedEditionTitle);
        }
    }

    /// <summary>Stores the current state for the next start.</summary>
    /// <param name="edition">Null for the usual title.</param>
    public static void Refresh(bool isTutorialCompleted, EditionBaseEntity? edition)
    {
        if (Settings.GetInt(SettingKeys.IsEnableBootEvent) == 1) Settings.Set(SettingKeys.IsEnableBootEvent, 0);
        Settings.Set(SettingKeys.IsEnableAprilFoolBoot, CommonConstants.GetInt("is_enable_april_fool"));
        Settings.Set(SettingKeys.IsTutorialCompleted, isTutorialCompleted ? 1 : 0);
        var title = edition?.TitlePath ?? AppConstants.UnsetText;
        if (Settings.GetText(SettingKeys.LimitedEditionTitle) != title) Settings.Set(SettingKeys.LimitedEditionTitle, title);
        Settings.Set(SettingKeys.LimitedEditionEnd, edition?.EndDate ?? AppConstants.UnsetText);
    }
}
