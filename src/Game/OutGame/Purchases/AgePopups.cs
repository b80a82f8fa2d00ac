/*
 * Fills the three popups around the monthly spending limit: entering a birth month, confirming it,
 * and reporting a purchase over the limit. They store nothing and decide nothing about the limit;
 * the caller passes finished texts and listens to the exposed buttons and to OnRegister. Each
 * Setup fills its widgets first and ends with the base Setup, except that the input popup then
 * requests the focus.
 */
using System.Globalization;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>Asks for the month of birth, which decides how much a player may spend in a month.</summary>
public sealed class AgeInputPopup : BasePopup
{
    readonly Subject<string> _onRegister = new();

    Text[] _ageTexts = [], _limitTexts = [];
    TextField _input = null!;
    CommonButton _yesButton = null!, _closeButton = null!;

    /// <summary>
    /// The base class gets an empty input; callers reach the real button through
    /// RegisterButtonInput and the typed text through OnRegister.
    /// </summary>
    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;
    public IButtonInput RegisterButtonInput => _yesButton;
    public Observable<string> OnRegister => _onRegister;

    /// <summary>
    /// The lists need at least as many entries as there are text widgets in _ageTexts, and
    /// _limitTexts must match that length too, or the loop throws.
    /// </summary>
    public void Setup(string text, IReadOnlyList<string> ages, IReadOnlyList<string> limits)
    {
        _yesButton.Setup(SoundCatalogue.Se.Collect);
        _input.Text = text;
        // Six digits, the length of the yyyyMM form that AgeConfirmPopup parses.
        _input.MaxLength = 6;
        _input.Accept = char.IsAsciiDigit;
        for (var i = 0; i < _ageTexts.Length; i++)
        {
            _ageTexts[i].Value = ages[i];
            _limitTexts[i].Value = limits[i];
        }
        // Changed reports later edits, so the initial text is checked separately. One character is
        // enough; judging the month is left to the subscriber of OnRegister.
        _yesButton.SetInteractable(text.Length > 0);
        _input.Changed.Subscribe(written => _yesButton.SetInteractable(written.Length > 0)).AddTo(this);
        _yesButton.WhenTapped(() => _onRegister.OnNext(_input.Text));
        Setup(useDefaultButtonSE: true);
        _input.FocusInNextFrame();
    }
}

/// <summary>The month can't be changed later, so it has to be confirmed.</summary>
public sealed class AgeConfirmPopup : BasePopup
{
    Text _birthText = null!, _descText = null!;
    Toggle _isConfirmTgl = null!;
    CommonButton _closeButton = null!, _yesButton = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;
    public IButtonInput ConfirmButtonInput => _yesButton;

    public void Setup(string birthMonth, string description)
    {
        // Needs exactly yyyyMM with a month from 01 to 12, otherwise ParseExact throws. Parsing
        // ignores the culture, while the output follows the game's language: "199804" reads "April
        // 1998" in English.
        _birthText.Value = DateTime.ParseExact(birthMonth, "yyyyMM", CultureInfo.InvariantCulture)
            .ToString("Y", CultureInfo.GetCultureInfo(TextTables.Language.Code()));
        _descText.Value = description;
        _isConfirmTgl.SetSilently(false);
        _yesButton.SetInteractable(false);
        _isConfirmTgl.Changed.Subscribe(isOn =>
        {
            PlaySe(SoundCatalogue.Se.Select);
            _yesButton.SetInteractable(isOn);
        }).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>Tells the player that a purchase would exceed their limit for this month.</summary>
public sealed class AgePurchaseLimitPopup : ClosePopup
{
    Text _ageText = null!, _priceText = null!;

    public void Setup(string age, string price)
    {
        _ageText.Value = age;
        _priceText.Value = price;
        Setup(useDefaultButtonSE: true);
    }
}
