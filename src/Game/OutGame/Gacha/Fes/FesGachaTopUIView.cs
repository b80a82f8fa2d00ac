/*
 * Displays a festival's dates, coins, rewards and draws, and connects its buttons. The buttons for
 * rates, history and help publish actions, while those for voice, back and exchange act directly.
 * Popups for rates and history open when the store emits the data, not on the tap itself. Setup
 * also starts the reward and button views, which listen to the same store.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Gacha;

/// <summary>The user interface of a festival: draws, rewards, dates, and buttons for everything else.</summary>
public sealed class FesGachaTopUIView : Component
{
    const string ShowAnimationKey = "Show";
    FesGachaProgressRewardView _progressRewardView = null!;
    FesGachaPlayButtonAreaView _playButtonAreaView = null!;
    Text _termStartText = null!, _termEndText = null!, _fesGachaCoinCountText = null!;
    Image _fesGachaCoinImage = null!;
    Node _term = null!;
    CommonButton _fesGachaDetailButton = null!, _gachaHistoryButton = null!, _voiceButton = null!, _helpButton = null!, _backButton = null!;
    CommonButton _limitedExchangeButton = null!;
    [States(ShowAnimationKey)]
    ClipPlayer _animation = null!;

    public void Setup(FesGachaTopDto top)
    {
        _progressRewardView.Setup();
        _playButtonAreaView.Setup();
        _fesGachaCoinImage.Sprite = ResourceLoader.LoadItemThumbSprite(ItemType.FesGachaCoin, 0);
        _fesGachaCoinCountText.Value = $"{top.FesCoinCount:N0}";
        _termStartText.Value = TimeUtility.FormatDateTime(top.StartDate);
        _termEndText.Value = TimeUtility.FormatDateTime(top.EndDate, withZone: true);
        // A festival whose end is far off shows no term at all.
        _term.Active = !TimeUtility.IsFarOff(TimeUtility.SecondsUntil(top.EndDate));
        // On a new visit the animation is left to FesGachaMainView, which calls ShowAsync after
        // the intro; playing it here would show the interface too early.
        if (!top.IsNew) _animation.Play(ShowAnimationKey);

        var store = FesGachaStore.Instance;
        store.RateDetail.Subscribe(shown => AppServices.PopupProvider.Provide<GachaDetailPopup>()
            .Setup(shown.Pickups, shown.Rates, shown.FixRates)).AddTo(this);
        store.History.Subscribe(draws => AppServices.PopupProvider.Provide<GachaHistoryPopup>()
            .Setup(draws, CommonConstants.GetInt("gacha_history_show_max_count"))).AddTo(this);
        // Only the first result changes the scene. The context carries this scene's name, by which
        // GachaDraws later finds the festival's result instead of the usual gacha's.
        store.ResultReady.Take(1).Subscribe(_ =>
            SceneNavigator.ChangeScene(new GachaSceneContext(SceneNames.OutGameFesGachaTop))).AddTo(this);
        _fesGachaDetailButton.WhenTapped(() => EventBus.Instance.Publish(new FesGachaRateAction()));
        _gachaHistoryButton.WhenTapped(() => EventBus.Instance.Publish(new FesGachaHistoryAction()));
        _helpButton.WhenTapped(() => EventBus.Instance.Publish(new ShowHelpPagesAction(TutorialType.FesGacha)));
        // The voice is that of the top information passed to this Setup.
        _voiceButton.WhenTapped(() => AudioMixerOperator.Instance.PlayOneShot(
            SoundCatalogue.Group.Voice.Voice2, SoundCatalogue.Voice.Root + top.VoiceName, false));
        _backButton.WhenTapped(SceneNavigator.GoBack, SoundCatalogue.Se.Close);
        _limitedExchangeButton.WhenTapped(() => SceneNavigator.ChangeScene(new LimitedExchangeSceneContext()));
    }

    /// <summary>
    /// Completes when the animation has ended, so the caller can hold back what should follow it.
    /// </summary>
    public Task ShowAsync(CancellationToken token) => _animation.PlayAsTask(ShowAnimationKey, token);
}
