using Shared.Utility;

namespace Ostra.Stores;

public sealed record SetHeaderDisplayModeAction(HeaderDisplayMode Mode);
/// <param name="AnimationKey">"Show" or "Hide".</param>
public sealed record PlayHeaderAnimationAction(string AnimationKey);
public sealed record SaveHeaderDisplayModeAction;
public sealed record RestoreHeaderDisplayModeAction;
/// <summary>Offers gems for sale, usually because the player has too few.</summary>
public sealed record OpenCurrencyPurchaseAction;
public sealed record RequestReplayStoriesAction;
public sealed record AgeConfirmedAction;

/// <summary>How the bar at the top looks now, and what other screens want of it and its menu.</summary>
public sealed class HeaderStore : LazySingleton<HeaderStore>, IStore
{
    const int BirthDateLength = 6;
    readonly ReactiveProperty<HeaderDisplayMode> _displayMode = new();
    HeaderDisplayMode _savedDisplayMode;

    public ReadOnlyReactiveProperty<HeaderDisplayMode> DisplayMode => _displayMode;
    public Signal<string> AnimationRequested { get; } = new();
    public Signal<Unit> CurrencyPurchaseRequested { get; } = new();
    /// <summary>What the menu offers to be watched again.</summary>
    public Signal<(IReadOnlyList<CountryType> Countries, IReadOnlyList<LimitedStoryDto> Stories)> ReplayStoriesPublished { get; } = new();
    public Signal<Unit> AgeConfirmed { get; } = new();

    public void RegisterActions(EventBus bus)
    {
        bus.Register<SetHeaderDisplayModeAction>(action => _displayMode.Value = action.Mode);
        bus.Register<PlayHeaderAnimationAction>(action => AnimationRequested.Publish(action.AnimationKey));
        bus.Register<SaveHeaderDisplayModeAction>(_ => _savedDisplayMode = _displayMode.Value);
        bus.Register<RestoreHeaderDisplayModeAction>(_ => _displayMode.Value = _savedDisplayMode);
        bus.Register<OpenCurrencyPurchaseAction>(_ => CurrencyPurchaseRequested.Publish());
        bus.Register<RequestReplayStoriesAction>(OnRequestReplayStories);
        bus.Register<AgeConfirmedAction>(_ => AgeConfirmed.Publish());
    }

    public static bool NeedsAgeRegistration() => StatusAPI.GetBirthDate().Length != BirthDateLength;

    void OnRequestReplayStories(RequestReplayStoriesAction action) =>
        ReplayStoriesPublished.Publish((MapMasterAPI.GetOpenCountries().FindAll(country => country != CountryType.NonContry),
            LimitedStoryLister.ListOpenStories(isWatched: true)));
}
