namespace Shared.UI;

/// <summary>A popup that asks nothing: its one button closes it.</summary>
public abstract class ClosePopup : BasePopup
{
    protected CommonButton _closeButton = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;
}
