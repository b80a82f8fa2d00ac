namespace Shared.UI;

/// <summary>A popup with two buttons: yes agrees or leads on, the other only closes it.</summary>
public abstract class ChoicePopup : BasePopup
{
    protected CommonButton _yesButton = null!, _closeButton = null!;

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;
}
