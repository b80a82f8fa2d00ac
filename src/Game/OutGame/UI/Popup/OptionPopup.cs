/*
 * Connects the switches to stored settings and the buttons to web pages or the language popup.
 * Setup reads the current values once, and each change takes effect at the tap, through an action
 * on the EventBus or direct calls, so closing the popup saves nothing.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>All that the player can set: sound, hints, notices, language, and what is shared.</summary>
public sealed class OptionPopup : ClosePopup
{
    PlayOptionsView _playOptions = null!;
    Toggle _staminaFullAnnounceToggle = null!, _infoExistsAnnounceToggle = null!, _dataSharingToggle = null!;
    Node _dataSharingUis = null!;
    CommonButton _termsButton = null!, _privacyButton = null!, _licenseButton = null!, _languageButton = null!;

    public void Setup()
    {
        _playOptions.Setup();
        Bind(_staminaFullAnnounceToggle, OptionAPI.IsStaminaFullAnnounceEnabled(),
            isOn => EventBus.Instance.Publish(new SetStaminaFullNoticeAction(isOn)));
        Bind(_infoExistsAnnounceToggle, OptionAPI.IsInfoExistsAnnounceEnabled(),
            isOn => EventBus.Instance.Publish(new SetInfoNoticeAction(isOn)));
        // No data of children is shared, so there is nothing to choose.
        _dataSharingUis.Active = Settings.GetInt(SettingKeys.IsAgeOverSixteen, 0) != 0;
        // An age setting that was never saved reads as 0, which hides this section and leaves its
        // toggle unbound.
        if (_dataSharingUis.Active) Bind(_dataSharingToggle, Analytics.IsAttributionEnabled(), ShareData);
        Link(_termsButton, "terms_url");
        Link(_privacyButton, "privacy_url");
        Link(_licenseButton, "license_url");
        _languageButton.WhenTapped(ChooseLanguage);
        Setup(useDefaultButtonSE: true);
    }

    static void ShareData(bool isShared)
    {
        // Change both together: the toggle's state is read back from Analytics alone, so a
        // difference in the ad setting would not show.
        Analytics.SetAttributionEnabled(isShared);
        RewardedVideoAd.AllowDataUse(isShared);
    }

    void Bind(Toggle toggle, bool isOn, Action<bool> changed)
    {
        // Set silently and before subscribing, so that showing the stored value neither plays the
        // sound nor publishes a change.
        toggle.SetSilently(isOn);
        toggle.Changed.WithSe(SoundCatalogue.Se.Select).Subscribe(changed).AddTo(this);
    }

    void Link(CommonButton button, string address)
    {
        button.WhenTapped(() => InfoPages.Open(CommonTexts.GetText(address)));
    }

    static void ChooseLanguage()
    {
        var popup = AppServices.PopupProvider.Provide<LanguageChoicePopup>();
        popup.Setup(showFooter: true, reloadScene: true);
        // Hides the popup when its close button is tapped; LanguageChoicePopup.Reopen does the
        // same for the one it opens.
        popup.CloseButtonInput.OnClickOnce.Subscribe(_ => popup.HideImmediately()).AddTo(popup);
    }
}
