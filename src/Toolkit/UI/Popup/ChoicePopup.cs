namespace Shared.UI;

/// <summary>A popup that asks something: one button agrees, the other only closes it.</summary>
public abstract class ChoicePopup : BasePopup
{
    protected CommonButton _yesButton = null!, _closeButton = null!;

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;
}
