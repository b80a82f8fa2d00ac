using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>Asks a new player to agree to the terms, which the browser shows.</summary>
public sealed class ServiceTermsPopup : ChoicePopup
{
    CommonTextButton _serviceTermsButton = null!, _privacyPolicyButton = null!;

    /// <summary>Whether the player has answered, either way.</summary>
    public bool IsSelect { get; private set; }

    public void Setup()
    {
        Setup(useDefaultButtonSE: false);
        Answer(_yesButton, SoundCatalogue.Se.Collect);
        Answer(_closeButton, SoundCatalogue.Se.Close);
        Link(_serviceTermsButton, "terms_url");
        Link(_privacyPolicyButton, "privacy_url");
    }

    void Answer(CommonButton button, string sound)
    {
        button.SetSeEnabled(false);
        button.OnClickOnce.Subscribe(_ =>
        {
            IsSelect = true;
            PlaySe(sound);
        }).AddTo(this);
    }

    void Link(CommonButton button, string address)
    {
        button.WhenTapped(() => InfoPages.Open(CommonTexts.GetText(address)));
    }
}
