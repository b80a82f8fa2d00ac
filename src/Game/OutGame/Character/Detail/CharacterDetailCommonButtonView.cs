/*
 * Connects the shared buttons to CharacterDetailStore and the EventBus. Taps publish actions, and
 * the store's answers open the popup of choices or the notice on how to get an item. The back
 * button has three meanings, decided by _isPreviewing and by what CharacterDetailUIControlView
 * shows.
 */
using Ostra.OutGame.Deck;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>The buttons that both the details and the picture alone have: back, the skill's voice, and the choice of outfits and voices.</summary>
public sealed class CharacterDetailCommonButtonView : SimpleViewBase
{
    CommonButton _backButton = null!, _voiceButton = null!, _customButton = null!;
    CharacterDetailUIControlView _uiControlView = null!;
    string _voicePath = "";
    /// <summary>
    /// True from the preview of an outfit until the choices open again or the back button ends the
    /// preview.
    /// </summary>
    bool _isPreviewing;

    public override void Setup()
    {
        var store = CharacterDetailStore.Instance;
        _backButton.WhenTapped(GoBack, SoundCatalogue.Se.Close);
        _voiceButton.SetSeEnabled(false);
        // The path is empty until the store names a courier, and taps before that are dropped.
        _voiceButton.OnClick.Where(_ => _voicePath.Length > 0)
            .Subscribe(_ => AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Voice.Voice1, _voicePath, false)).AddTo(this);
        _customButton.WhenTapped(() => EventBus.Instance.Publish(new OpenCustomizeAction()));
        store.OnCharacter.Subscribe(uniqId => _voicePath = ResourceLoader.GetSkillVoicePath(uniqId)).AddTo(this);
        store.OnPreviewCostume.Subscribe(_ => _isPreviewing = true).AddTo(this);
        store.OnOpenCustomize.Subscribe(choices =>
        {
            _isPreviewing = false;
            AppServices.PopupProvider.Provide<CharacterCustomPopup>().Setup(choices);
        }).AddTo(this);
        store.OnShowHowToGet.Subscribe(TellHowToGet).AddTo(this);
    }

    void GoBack()
    {
        var bus = EventBus.Instance;
        // Tested before the picture, because a preview also shows the picture alone. Back from a
        // preview therefore returns to the choices, the next back to the details, and the one
        // after that closes the page.
        if (_isPreviewing)
        {
            _isPreviewing = false;
            bus.Publish(new ResetPreviewAction());
            bus.Publish(new OpenCustomizeAction());
        }
        else if (_uiControlView.IsShowVisualUI)
        {
            _uiControlView.ShowCharacterDetailUI();
            bus.Publish(new ResetPreviewAction());
        }
        else bus.Publish(new CloseCharacterDetailAction());
    }

    static void TellHowToGet(HowToGetDto source) => Notices.Ask(LocalizedText.Get("skin-voice-how-to-get-title"), source.HowToGetDescription,
        () => DeckEditView.LeaveFor(() => SceneNavigator.OpenDeepLink(source.DestinationSceneName, source.DestinationSceneParam)),
        yes: source.DestinationButtonName, sound: SoundCatalogue.Se.Collect);
}
