namespace Ostra;

/// <summary>What the title shows before any data has been read: an event's title, the first of April, a limited edition.</summary>
public static class BootSettings
{
    /// <summary>Nothing when it has ended since the last visit.</summary>
    public static string LimitedEditionTitle =>
        Settings.GetText(SettingKeys.LimitedEditionEnd) is var end && TimeUtility.IsDate(end) && TimeUtility.HasReached(end)
            ? AppConstants.UnsetText : Settings.GetText(SettingKeys.LimitedEditionTitle);

    /// <summary>Keeps for the next start what is known now.</summary>
    /// <param name="edition">None for the usual title.</param>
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
