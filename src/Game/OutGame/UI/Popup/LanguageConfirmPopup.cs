namespace Ostra.OutGame.UI.Popup;

/// <summary>Asks in the language that was chosen, so that players who can't read it notice.</summary>
public sealed class LanguageConfirmPopup : BasePopup
{
    Text _langNameText = null!, _descriptionText = null!, _warningText = null!;
    CommonTextButton _closeButton = null!, _yesButton = null!;

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    protected override void OnCreate() => TakesEnter = true;

    /// <param name="isFirst">Whether this is the first start, which goes on from here.</param>
    public void Setup(Language language, bool isFirst)
    {
        _langNameText.Value = LocalizedText.Get("language_confirm_popup-lang_name", language);
        _descriptionText.Value = LocalizedText.Get("language_confirm_popup-desc", language);
        _warningText.Value = LocalizedText.Get(isFirst ? "language_confirm_popup-first" : "language_confirm_popup-warn", language);
        _closeButton.Setup(LocalizedText.Get("label-language-confirm-popup-close-button", language), "");
        _yesButton.Setup(LocalizedText.Get("label-language-confirm-popup-yes-button", language), "");
        Setup(useDefaultButtonSE: true);
    }
}
