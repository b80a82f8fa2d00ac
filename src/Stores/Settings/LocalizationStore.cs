using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Has the present language told on <see cref="LocalizationStore.LocaleChanged"/>, if the player has chosen one.</summary>
public sealed record AnnounceLocaleAction;
public sealed record ChangeLocaleAction(Language Locale) : IAsyncAction;
/// <summary>Starts the title anew, so that it brings everything in the new language.</summary>
public sealed record ReloadTitleAction;

/// <summary>The player's language.</summary>
public sealed class LocalizationStore : LazySingleton<LocalizationStore>, IRefreshedStore
{
    /// <summary>As it was stored at the start.</summary>
    public string SelectedLocaleCode { get; private set; } = "";
    public bool IsLocaleSelected { get; private set; }
    public Signal<(Language Locale, bool IsFirstSelection)> LocaleChanged { get; } = new();

    /// <summary>What is to be read before the player has ever chosen.</summary>
    public static void SpeakAsTheSystem() =>
        Tables.Language = Enum.GetValues<Language>()
            .FirstOrDefault(language => App.Language.StartsWith(language.Code()[..2], StringComparison.OrdinalIgnoreCase));

    /// <summary>Everything that the game shows from now on is in the language of the last time.</summary>
    public void Initialize()
    {
        SelectedLocaleCode = Settings.GetText(SettingKeys.SelectedLocale);
        IsLocaleSelected = Settings.GetInt(SettingKeys.IsSelectedLocale) != 0;
        foreach (var language in Enum.GetValues<Language>())
            if (language.Code() == SelectedLocaleCode) Tables.Language = language;
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<AnnounceLocaleAction>(OnAnnounce);
        bus.RegisterAsync<ChangeLocaleAction>(OnChangeAsync);
        bus.Register<ReloadTitleAction>(OnReloadTitle);
    }

    void OnAnnounce(AnnounceLocaleAction action)
    {
        if (IsLocaleSelected) LocaleChanged.Publish((Tables.Language, false));
    }

    async Task OnChangeAsync(ChangeLocaleAction action, CancellationToken cancellation)
    {
        var isFirst = !IsLocaleSelected;
        if (isFirst)
        {
            IsLocaleSelected = true;
            // The title's menu has started the game before anybody was asked.
            if (AppServices.Start is { IsInitialized: true }) StartAnew();
        }
        // A failure is told in the language that stays.
        else await GameApi.Instance.UpdateLocale(action.Locale.Code(), cancellation);
        Tables.Language = action.Locale;
        // Together: whoever has chosen isn't asked again.
        Settings.Set(SettingKeys.SelectedLocale, action.Locale.Code());
        Settings.Set(SettingKeys.IsSelectedLocale, 1);
        LocaleChanged.Publish((action.Locale, isFirst));
    }

    static void OnReloadTitle(ReloadTitleAction action)
    {
        // Goes away with the scene.
        _ = AppServices.LoadingScreen?.ShowAsync(LoadingScreenKind.Indicator, CancellationToken.None);
        StartAnew();
        SceneNavigator.ChangeScene(new TitleSceneContext());
    }

    /// <summary>The next start fetches the tables in the language that counts now, and tells the backend of it.</summary>
    static void StartAnew()
    {
        AppVersionMasterAPI.ForgetGameVersion();
        AppServices.Start?.ResetInitialize();
    }
}
