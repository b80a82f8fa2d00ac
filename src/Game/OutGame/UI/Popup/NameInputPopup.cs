using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>Asks a new player for a name. The code that opens the popup checks and saves it.</summary>
public sealed class NameInputPopup : ChoicePopup
{
    TextField _inputField = null!;
    Text _errorText = null!, _attentionText = null!;

    public string InputNameText { get => _inputField.Text; set => _inputField.Text = value; }

    public Observable<string> Typed => _inputField.Changed;

    /// <summary>Emits the text when the player has finished an edit.</summary>
    public Observable<string> InputObservable => _inputField.Ended;

    public void Setup(string currentName)
    {
        _inputField.Text = currentName;
        _inputField.Accept = TextInputSanitizer.Keeps;
        // Don't use the warning colour before the player has typed anything.
        var warning = _errorText.Color;
        _errorText.Color = _attentionText.Color;
        Typed.Take(1).Subscribe(_ => _errorText.Color = warning).AddTo(this);
        _attentionText.Value = CommonTexts.GetText("popup_input_name_attention");
        _yesButton.Setup(SoundCatalogue.Se.Collect);
        Show();
        _inputField.FocusInNextFrame();
    }

    public void ReflectRenameResult(NameValidationResult result)
    {
        _yesButton.SetInteractable(result == NameValidationResult.Ok);
        _errorText.Node.Active = result != NameValidationResult.Ok;
        _errorText.Value = result switch
        {
            NameValidationResult.NoName => CommonTexts.GetText("popup_input_name_error_no_name"),
            NameValidationResult.OverMaxLetters => CommonTexts.GetText("popup_input_name_error_over_text"),
            NameValidationResult.NgWord => CommonTexts.GetText("popup_input_name_error_ng_word"),
            _ => "",
        };
    }
}
