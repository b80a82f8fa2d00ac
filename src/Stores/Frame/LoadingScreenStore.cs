using Shared.Utility;

namespace Ostra.Stores;

public sealed record RequestLoadingTipsAction;

/// <summary>What the loading screen shows: the picture of a country, the ornament of a limited edition, tips.</summary>
public sealed class LoadingScreenStore : Singleton<LoadingScreenStore>, IStore
{
    public Signal<string[]> TipsPublished { get; } = new();
    public CountryType Country { get; private set; }
    public EditionBaseEntity? CurrentResourceSet { get; private set; }

    public void Initialize()
    {
        Country = (CountryType)Math.Max((int)CountryType.Japan, Settings.GetInt(SettingKeys.LoadingImageCountryId));
        CurrentResourceSet = LimitedEditionAPI.GetCurrentEdition();
    }

    public void RegisterActions(EventBus bus) => bus.Register<RequestLoadingTipsAction>(OnRequestTips);

    /// <summary>Publishes the tips in a new random order.</summary>
    public void PublishTips() => TipsPublished.Publish([.. LoadingTextMasterAPI.GetShuffledTexts()]);

    void OnRequestTips(RequestLoadingTipsAction action) => PublishTips();
}
