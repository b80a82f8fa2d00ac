/*
 * Prepares one of the two steps before deletion, chosen by isConfirmation; TitleMenuPopup asks for
 * each step in turn and decides what the answers do.
 */
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>Two steps before everything is deleted: a warning, then a box to tick.</summary>
public sealed class DataDeletionPopup : ChoicePopup
{
    Toggle _confirmationToggle = null!;
    Text _warningText = null!, _contentView = null!;

    public new void Setup(bool isConfirmation)
    {
        base.Setup(useDefaultButtonSE: true);
        _contentView.Value = LocalizedText.Get(isConfirmation
            ? "data-deletion-popup-content-text-by-confirmation-02" : "data-deletion-popup-content-text-by-confirmation-01");
        _confirmationToggle.Node.Active = isConfirmation;
        _warningText.Node.Active = !isConfirmation;
        if (isConfirmation)
        {
            // Yes stays disabled until the box is ticked, and unticking disables it again, as the
            // toggle's value goes straight to SetInteractable.
            _confirmationToggle.On = false;
            _yesButton.SetInteractable(false);
            _confirmationToggle.Changed.WithSe(SoundCatalogue.Se.Select).Subscribe(_yesButton.SetInteractable).AddTo(this);
        }
        _yesButton.OnClickOnce.Subscribe(_ =>
        {
            // Locks both buttons, so that close can't be tapped after yes.
            _yesButton.SetInteractable(false);
            _closeButton.SetInteractable(false);
        }).AddTo(this);
    }
}
