using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Publishes the current language on <see cref="LocalizationStore.LocaleChanged"/>, if the player has chosen one.</summary>
public sealed record AnnounceLocaleAction;
public sealed record ChangeLocaleAction(Language Locale) : IAsyncAction;
/// <summary>Restarts at the title screen, so that everything is loaded in the new language.</summary>
public sealed record ReloadTitleAction;

/// <summary>The player's language.</summary>
public sealed class LocalizationStore : LazySingleton<LocalizationStore>, IRefreshedStore
{
    /// <summary>The code of the language that the player has chosen, as of the last <see cref="Initialize"/>; empty if there is none.</summary>
    public string SelectedLocaleCode { get; private set; } = "";
    public bool IsLocaleSelected { get; private set; }
    public Signal<(Language Locale, bool IsFirstSelection)> LocaleChanged { get; } = new();

    /// <summary>Switches to the system's language. Used until the player has chosen one.</summary>
    public static void UseSystemLanguage() =>
        TextTables.Language = Enum.GetValues<Language>()
            .FirstOrDefault(language => App.Language.StartsWith(language.Code()[..2], StringComparison.OrdinalIgnoreCase));

    /// <summary>Applies the language that the player chose last time.</summary>
    public void Initialize()
    {
        SelectedLocaleCode = Settings.GetText(SettingKeys.SelectedLocale);
        IsLocaleSelected = Settings.GetInt(SettingKeys.IsSelectedLocale) != 0;
        foreach (var language in Enum.GetValues<Language>())
            if (language.Code() == SelectedLocaleCode) TextTables.Language = language;
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<AnnounceLocaleAction>(OnAnnounce);
        bus.RegisterAsync<ChangeLocaleAction>(OnChangeAsync);
        bus.Register<ReloadTitleAction>(OnReloadTitle);
    }

    void OnAnnounce(AnnounceLocaleAction action)
    {
        if (IsLocaleSelected) LocaleChanged.Publish((TextTables.Language, false));
    }

    async Task OnChangeAsync(ChangeLocaleAction action, CancellationToken cancellation)
    {
        var isFirst = !IsLocaleSelected;
        if (isFirst)
        {
            IsLocaleSelected = true;
            // The title's menu may have initialized the game before the player was asked for a language. Everything then has to be loaded again.
            if (AppServices.Start is { IsInitialized: true }) ResetInitialization();
        }
        // If this fails, the game keeps the old language, and shows the error in it.
        else await GameApi.Instance.UpdateLocale(action.Locale.Code(), cancellation);
        TextTables.Language = action.Locale;
        // Also remember that the player has chosen, so that they aren't asked again.
        Settings.Set(SettingKeys.SelectedLocale, action.Locale.Code());
        Settings.Set(SettingKeys.IsSelectedLocale, 1);
        LocaleChanged.Publish((action.Locale, isFirst));
    }

    static void OnReloadTitle(ReloadTitleAction action)
    {
        // The new title scene hides the loading screen when it is ready.
        _ = AppServices.LoadingScreen?.ShowAsync(LoadingScreenKind.Indicator, CancellationToken.None);
        ResetInitialization();
        SceneNavigator.ChangeScene(new TitleSceneContext());
    }

    /// <summary>Makes the next start download the master data in the current language, and tell the backend about the language.</summary>
    static void ResetInitialization()
    {
        AppVersionMasterAPI.ForgetGameVersion();
        AppServices.Start?.ResetInitialize();
    }
}
